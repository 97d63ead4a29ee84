import { expect, it } from "vitest"
import { ownerKeyOfUser, SIGNED_OUT } from "./identity"
import { missedSession } from "./lastChange"

const sessionOf = (id: string) => ({
  user: { id, tenant_id: "tent-1" },
  token: `token of ${id}`,
  refreshToken: "refresh",
  firebaseUid: null,
  isAuthenticated: true,
})
const [ana, ben] = [sessionOf("ana"), sessionOf("ben")]
const [ANA, BEN] = [ownerKeyOfUser(ana.user), ownerKeyOfUser(ben.user)]
const unchanged = null

it.each([
  ["ana", "her end", ANA, { owner: null, count: 3 }, SIGNED_OUT],
  ["ana", "another user's sign-in", ANA, { owner: BEN, count: 3, session: ben }, ben],
  ["ana", "her next sign-in", ANA, { owner: ANA, count: 4, session: ana }, ana],
  ["nobody", "a sign-in", null, { owner: ANA, count: 3, session: ana }, ana],
  ["ana", "a sign-in that storage refused", ANA, { owner: BEN, count: 3 }, SIGNED_OUT],
  ["ana", "her own sign-in that storage refused", ANA, { owner: ANA, count: 3 }, unchanged],
  ["nobody", "an end", null, { owner: null, count: 3 }, unchanged],
  ["ana", "an end that it knows of", ANA, { owner: null, count: 2 }, unchanged],
  ["nobody", "a sign-in that it knows of", null, { owner: ANA, count: 2, session: ana }, unchanged],
  ["ana", "no note", ANA, undefined, unchanged],
  ["ana", "an empty note", ANA, {}, unchanged],
  ["ana", "an endless count", ANA, { owner: null, count: Number.POSITIVE_INFINITY }, unchanged],
  ["nobody", "another user's session", null, { owner: ANA, count: 3, session: ben }, unchanged],
  [
    "nobody",
    "no token",
    null,
    { owner: ANA, count: 3, session: { ...ana, token: null } },
    unchanged,
  ],
])("a start that finds %s, and a note of %s", (_stored, _last, owner, last, expected) => {
  expect(missedSession({ owner, count: 2 }, last)).toEqual(expected)
})
