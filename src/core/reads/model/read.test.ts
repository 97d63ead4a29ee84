import { expect, it } from "vitest"
import { type ReadResult, readOf } from "./read"

const lost = new Error("lost")

it.each<[string, Partial<ReadResult<string[] | null>>, object]>([
  ["still loading", {}, { kind: "unknown" }],
  ["an empty list", { data: [] }, { kind: "none" }],
  ["no record", { data: null }, { kind: "none" }],
  ["a list", { data: ["a"] }, { kind: "known", data: ["a"], outdated: false }],
  ["an older list", { data: ["a"], error: lost }, { kind: "known", outdated: true }],
  ["an older empty list", { data: [], error: lost }, { kind: "failed", error: lost }],
  ["a failure", { error: lost }, { kind: "failed", error: lost }],
  [
    "a repetition that waits for the network",
    { failureReason: lost, fetchStatus: "paused" },
    { kind: "failed", error: lost },
  ],
])("tells %s from the other answers", (_name, result, read) => {
  const whole = { data: undefined, error: null, refetch: () => {}, ...result }
  expect(readOf(whole)).toMatchObject(read)
})
