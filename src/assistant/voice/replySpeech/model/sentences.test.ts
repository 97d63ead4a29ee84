import { expect, it } from "vitest"
import { splitSpeakableSentences } from "./sentences"

it.each([
  ["It is warm. Open it.", ["It is warm."], " Open it."],
  ['She said "no!" Then 25.5 °C', ['She said "no!"'], " Then 25.5 °C"],
  ["Wait… what?! Yes", ["Wait…", "what?!"], " Yes"],
  ["One\n\n", [], "One\n\n"],
])("cuts off the complete sentences of %j", (text, sentences, rest) => {
  expect(splitSpeakableSentences("", text)).toEqual({ sentences, rest })
})

it("waits for what follows an end mark", () => {
  const { rest } = splitSpeakableSentences("", "It has 25.")
  expect(splitSpeakableSentences(rest, "5 degrees. ").sentences).toEqual(["It has 25.5 degrees."])
})

it("cuts what never ends into pieces, at blanks where there are any", () => {
  const { sentences, rest } = splitSpeakableSentences("", "x".repeat(500))
  expect([...sentences, rest].map(({ length }) => length)).toEqual([220, 220, 60])
  const words = splitSpeakableSentences("", "four ".repeat(100))
  expect(words.sentences.every((piece) => piece.length <= 220 && piece.endsWith("four"))).toBe(true)
})
