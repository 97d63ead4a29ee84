/*
 * Builds the requests of a structured output bench and judges the answers. A fixture becomes a
 * request with or without the expected tool's schema, and the raw answer is later held against
 * that same schema. Nothing here throws on a bad answer: it counts as a mismatch.
 */
import type { GenerateRequest } from "@/assistant/onDevice/engine"
import { type HarnessToolSchema, LOCAL_AI_HARNESS_TOOLS, type StructuredFixture } from "./fixtures"

/** With the schema or without: how much does it help? */
export type StructuredPass = "on" | "off"

export const toolSchemaFor = (name: string): HarnessToolSchema | null =>
  LOCAL_AI_HARNESS_TOOLS.find((tool) => tool.name === name)?.parameters ?? null

export function buildBenchRequest(
  pass: StructuredPass,
  { prompt, maxTokens, expectedTool }: StructuredFixture,
): GenerateRequest {
  // Pass "off" gives false and an unknown tool gives null; both leave jsonSchema out of the
  // request altogether.
  const schema = pass === "on" && toolSchemaFor(expectedTool)
  return { prompt, maxTokens, ...(schema ? { jsonSchema: JSON.stringify(schema) } : {}) }
}

type Property = HarnessToolSchema["properties"][string]

function matchesProperty(value: unknown, { type, minimum, maximum, ...rules }: Property): boolean {
  // The cast only satisfies the compiler: a value that is no string is simply not found in the
  // list.
  if (rules.enum && !rules.enum.includes(value as string)) return false
  if (type === "string") return typeof value === "string"
  if (typeof value !== "number" || !Number.isFinite(value)) return false
  if (type === "integer" && !Number.isInteger(value)) return false
  // A missing bound falls back to the value itself and so passes: with minimum 1 and no maximum, 5
  // is checked as 5 >= 1 and 5 <= 5.
  return value >= (minimum ?? value) && value <= (maximum ?? value)
}

export function matchesToolSchema(answer: string, schema: HarnessToolSchema | null): boolean {
  if (!schema) return false
  let call: unknown
  try {
    call = JSON.parse(answer)
  } catch {
    return false
  }
  // Arrays and null are objects to typeof, so they are turned away by name.
  if (typeof call !== "object" || call === null || Array.isArray(call)) return false
  // The map holds the answer's own keys only, so an inherited name such as toString can't pass for
  // a given argument.
  const given = new Map(Object.entries(call))
  return (
    schema.required.every((name) => given.has(name)) &&
    Object.entries(schema.properties).every(
      ([name, property]) => !given.has(name) || matchesProperty(given.get(name), property),
    )
  )
}
