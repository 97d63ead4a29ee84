import { expect, it } from "vitest"
import { openTestDatabase } from "@/core/sqlite/testing"
import { createAreasRepositories } from "@/places/database"
import { runAreasSelfCheck } from "./areasSelfCheck"
import { LOCAL_AI_HARNESS_FIXTURES } from "./model/fixtures"
import { buildBenchRequest, matchesToolSchema, toolSchemaFor } from "./model/structuredOutput"

const relay = (change: object) =>
  JSON.stringify({ device_id: "tent-1", relay: 2, state: "on", ...change })

it.each([
  [relay({}), "set_relay", true],
  [relay({ relay: 2.0, reason: "heat" }), "set_relay", true],
  [relay({ relay: 2.5 }), "set_relay", false],
  [relay({ relay: 5 }), "set_relay", false],
  [relay({ relay: "2" }), "set_relay", false],
  [relay({ state: "open" }), "set_relay", false],
  [relay({ device_id: undefined }), "set_relay", false],
  ["{}", "list_rooms", true],
  ["[]", "list_rooms", false],
  ["null", "list_rooms", false],
  ["Sure! {}", "list_rooms", false],
  ["{}", "unknown_tool", false],
])("judges the call %s of %s", (answer, tool, valid) => {
  expect(matchesToolSchema(answer, toolSchemaFor(tool))).toBe(valid)
})

it("sends a schema only in the pass that measures it, and for a tool that has one", () => {
  const fixture = LOCAL_AI_HARNESS_FIXTURES[0]!
  expect(buildBenchRequest("off", fixture)).not.toHaveProperty("jsonSchema")
  expect(buildBenchRequest("on", fixture).jsonSchema).toContain('"negative_pressure_pct"')
  expect(buildBenchRequest("on", { ...fixture, expectedTool: "unknown" })).not.toHaveProperty(
    "jsonSchema",
  )
})

it("checks the areas database and leaves only the grower's rooms behind", async () => {
  const exec = openTestDatabase()
  await exec.run("PRAGMA foreign_keys = ON")
  const clock = { uuid: () => "tent", now: () => "2026-01-01T00:00:00Z" }
  const repos = await createAreasRepositories(exec, clock)
  await repos.rooms.createRoom({ name: "Tent", mode: "2d", start_date: null })

  const lines = await runAreasSelfCheck({ exec, repos })
  // A database in memory has no write-ahead journal.
  expect(lines.map((line) => / (PASS|FAIL) .*/.exec(line)?.[0])).toEqual([
    " FAIL memory",
    " PASS on",
    " PASS outer confirmado, inner revertido",
    " PASS 0 filas",
    " PASS json intacto",
    " PASS 2 de 2 confirmadas",
  ])
  expect((await repos.rooms.listRooms()).map(({ name }) => name)).toEqual(["Tent"])
})
