/*
 * Guards the generated catalogue with fixed totals, which must be updated together with its rows.
 */
import { expect, it } from "vitest"
import { co2fan_setpoint_keys as catalogue } from "./model/setpointKeys"

it("lists every key of the service once, and no alias that leads nowhere", () => {
  const { canonical, aliases } = catalogue
  const count = (member: "category" | "type") => {
    const rows: Record<string, number> = {}
    for (const row of canonical) rows[row[member]] = (rows[row[member]] ?? 0) + 1
    return rows
  }
  const known = new Set(canonical.map((row) => row.key))
  // The categories below also add up to 367, so a key listed twice would break one of the two
  // counts.
  expect(known.size).toBe(367)
  expect(count("category")).toEqual({
    exits: 284,
    general: 29,
    co2: 17,
    fan: 17,
    light: 13,
    alarms: 7,
  })
  expect(count("type")).toEqual({ float: 183, uint8_t: 126, int: 35, string: 14, bool: 9 })
  // 22 named aliases plus 13 for each of 12 exits.
  expect(Object.keys(aliases)).toHaveLength(178)
  expect(Object.values(aliases).filter((alias) => !known.has(alias.canonical))).toEqual([])
  expect(aliases.out7_co2s_dehumi_hyst?.canonical).toBe("e7_deh_hyst")
})
