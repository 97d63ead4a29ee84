import { expect, it } from "vitest"
import { z } from "zod"
import { recordsOf } from "./records"

const task = z.object({ name: z.string() })

it("leaves out what can't be read, and never takes rubbish for an empty list", () => {
  expect(recordsOf(task, [null, { name: "Water" }, { name: {} }])).toEqual([{ name: "Water" }])
  expect(recordsOf(task, [])).toEqual([])
  for (const rubbish of [null, undefined, {}, "text", [null]]) {
    expect(() => recordsOf(task, rubbish)).toThrow()
  }
})
