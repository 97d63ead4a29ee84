import { expect, it } from "vitest"
import {
  applyInferenceEvent,
  INITIAL_INFERENCE_CONTEXT,
  type InferenceContext,
  type InferenceEvent,
} from "./inference"

const metrics = { ttftMs: 1, tokens: 2, tokensPerSecond: 3, cancelled: true }
const steps = (events: [InferenceEvent, unknown?][]): InferenceContext =>
  events.reduce(
    (context, [event, payload]) => applyInferenceEvent(context, event, payload),
    INITIAL_INFERENCE_CONTEXT,
  )

it("follows a run that is cancelled, to its figures and back to the start", () => {
  const run: [InferenceEvent, unknown?][] = [
    ["iniciar", { requestId: "r1" }],
    ["token"],
    ["cancelar"],
    ["finalizar", metrics],
  ]
  expect(steps(run)).toMatchObject({ state: "terminada", requestId: "r1", tokenCount: 1, metrics })
  expect(steps([...run, ["reiniciar"]])).toBe(INITIAL_INFERENCE_CONTEXT)
})

it.each<[string, [InferenceEvent, unknown?][], string]>([
  ["a token without a run", [["token"]], "transición ilegal: idle --token-->"],
  ["a run without an id", [["iniciar", { requestId: "" }]], "requiere payload con forma válida"],
  [
    "a failure without a code",
    [
      ["iniciar", { requestId: "r1" }],
      ["fallar", { code: "", message: "x" }],
    ],
    "requiere payload con forma válida",
  ],
])("refuses %s", (_, events, message) => {
  expect(() => steps(events)).toThrow(message)
})
