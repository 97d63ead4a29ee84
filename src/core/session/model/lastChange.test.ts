import { expect, it } from "vitest"
import { isEndedSession } from "./lastChange"

it.each([
  ["that ended later", "ana", { owner: null, count: 3 }, true],
  ["that another user's replaced", "ana", { owner: "ben", count: 3 }, true],
  ["of the same user", "ana", { owner: "ana", count: 3 }, false],
  ["whose sign-in couldn't be noted after the last end", "ana", { owner: null, count: 2 }, false],
  ["without any note", "ana", undefined, false],
  ["with an unreadable note", "ana", {}, false],
  ["of nobody", null, { owner: null, count: 3 }, false],
])("judges a session %s", (_name, owner, last, ended) => {
  expect(isEndedSession({ owner, count: 2 }, last)).toBe(ended)
})
