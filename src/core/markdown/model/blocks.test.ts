import { expect, it } from "vitest"
import { markdownBlocks } from "./blocks"

it.each([
  ["paragraphs", ["One\nline\n\n", "Two\n\n", "# Three"]],
  ["lists, whose items may have gaps", ["1. a\n\n   more\n\n2. b\n\n", "After"]],
  ["lists after their heading", ["Steps:\n1. a\n\n1. b\n\n", "After"]],
  ["code with gaps", ["```js\na\n\nb\n```\n\n", "After"]],
  ["code that shows a fence", ["````\n```\n\nb\n````\n\n", "After"]],
  ["code that still grows", ["Look:\n\n", "```\na\n\nb\n\nc"]],
])("keeps %s whole", (_, blocks) => {
  expect(markdownBlocks(blocks.join(""))).toEqual(blocks)
})

it("cuts endless lists between their items", () => {
  const list = "- a\n  - b\n\n    c\n".repeat(1000)
  const blocks = markdownBlocks(list)
  expect(blocks.join("")).toBe(list)
  expect(blocks.every((block) => block.startsWith("- a\n") && block.length < 2100)).toBe(true)
})

it("leaves a list whole whose items all have the number one", () => {
  const list = "1. a\n".repeat(1000)
  expect(markdownBlocks(list)).toEqual([list])
})

it("gives a link the address that stands elsewhere, and leaves footnotes alone", () => {
  expect(markdownBlocks("See [A].\n\nText\n\n[a]: https://a.test")[0]).toContain("https://a.test")
  const code = "```\n[a]: b\n```\n\n"
  expect(markdownBlocks(`${code}Use [a]`)).toEqual([code, "Use [a]"])
  const noted = "One[^1]\n\nTwo\n\n[^1]: Note"
  expect(markdownBlocks(noted)).toEqual([noted])
})
