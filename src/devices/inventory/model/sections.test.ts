/*
 * Checks the keys, labels, sizes and order of the sections made from six mixed records.
 */
import { expect, it } from "vitest"
import type { DeviceRecord } from "@/core/deviceApi"
import { groupDevicesIntoSections } from "./sections"

it("groups devices by type: known ones in their order, others by name, the rest last", () => {
  // A blank or null dashboard id falls back to the type, case and outer spaces don't count, and
  // "esp32s3" alone names no section, so it lands in "other".
  const types: [dashboard: string | null, type?: string][] = [
    ["", "esp32s3"],
    ["zeta"],
    [null, "Alpha"],
    [" VELKOR_FAN_32A "],
    ["velkor_co2_fan_32a"],
    ["velkor_fan_32a"],
  ]
  const devices = types.map(([dashboard_id, device_type]) => ({ dashboard_id, device_type }))
  const sections = groupDevicesIntoSections(devices as DeviceRecord[])
  expect(sections.map(({ key, label, devices }) => [key, label, devices.length])).toEqual([
    ["velkor_co2_fan_32a", "CO2 Fan 32A", 1],
    ["velkor_fan_32a", "CO2 Fan 32A", 2],
    ["alpha", "alpha", 1],
    ["zeta", "zeta", 1],
    ["other", "other", 1],
  ])
})
