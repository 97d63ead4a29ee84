/*
 * Sorts devices into sections by type: one pass fills a map by section key, then the sections are
 * ordered by rank.
 */
import type { DeviceRecord } from "@/core/deviceApi"
import { DEVICE_TYPE_LABELS, sectionKeyOf, sectionLabelOf } from "@/devices/cards"

export interface DeviceSection {
  key: string
  label: string
  devices: DeviceRecord[]
}

/**
 * A map keeps its insertion order, so the order of the labels is also the order of the sections.
 */
const KNOWN_TYPES = [...DEVICE_TYPE_LABELS.keys()]

/** Known types in their order, then the others by name, and last the devices without a type. */
function rankOf(key: string): number {
  if (key === "other") return KNOWN_TYPES.length + 1
  const known = KNOWN_TYPES.indexOf(key)
  return known < 0 ? KNOWN_TYPES.length : known
}

export function groupDevicesIntoSections(devices: readonly DeviceRecord[]): DeviceSection[] {
  const sections = new Map<string, DeviceSection>()
  for (const device of devices) {
    const key = sectionKeyOf(device)
    const section = sections.get(key) ?? { key, label: sectionLabelOf(key), devices: [] }
    section.devices.push(device)
    sections.set(key, section)
  }
  // All unknown types share one rank, so their difference is 0 and the name decides.
  return [...sections.values()].sort(
    (left, right) => rankOf(left.key) - rankOf(right.key) || left.key.localeCompare(right.key),
  )
}
