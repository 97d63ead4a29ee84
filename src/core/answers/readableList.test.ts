import { expect, it } from "vitest"
import { z } from "zod"
import { readableRecords } from "./readableList"

const task = z.object({ name: z.string() })

it("leaves out what can't be read, and never takes rubbish for an empty list", () => {
  expect(readableRecords(task, [null, { name: "Water" }, { name: {} }])).toEqual([
    { name: "Water" },
  ])
  expect(readableRecords(task, [])).toEqual([])
  for (const rubbish of [null, undefined, {}, "text", [null]]) {
    expect(() => readableRecords(task, rubbish)).toThrow()
  }
})
