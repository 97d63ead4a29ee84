/*
 * Lists the functions that the editor can offer and narrows them to those the service reports.
 * Functions with variants give one item per variant, the others a single item, all in one fixed
 * list built on load. Both exported functions only read that list.
 */
import type { LogicCapability } from "@/automation/flows"

export const PALETTE_GROUPS = [
  { id: "controllers", title: "Controladores" },
  { id: "blocks", title: "Bloques" },
  { id: "gates", title: "Compuertas" },
] as const
export type PaletteGroup = (typeof PALETTE_GROUPS)[number]["id"]

export interface PaletteItem {
  /**
   * Unique in the palette: logic.delay:on_pull for a variant, the bare capability id for a
   * function without any.
   */
  key: string
  capabilityId: string
  /** The variant of the function, where it has several. */
  subtype?: string
  name: string
  group: PaletteGroup
}

const GATES = ["AND", "OR", "NOT", "NAND", "NOR", "XOR", "XNOR"]

/**
 * The keys of names are the subtypes, the values what is shown. For gates both are the same word.
 */
const VARIANTS: [capabilityId: string, group: PaletteGroup, names: Record<string, string>][] = [
  [
    "logic.thermostat",
    "controllers",
    {
      heater: "Heater",
      cooler: "Cooler",
      humidifier: "Humidifier",
      dehumidifier: "Dehumidifier",
      free_cooling: "Free Cooling",
    },
  ],
  ["logic.delay", "blocks", { on_pull: "On Pull Delay", off_fall: "Off Fall Delay" }],
  ["logic.compare", "blocks", { greater_than: "Greater Than", less_than: "Less Than" }],
  ["logic.gate", "gates", Object.fromEntries(GATES.map((gate) => [gate, gate]))],
]

const SINGLES: [capabilityId: string, group: PaletteGroup, name: string][] = [
  ["logic.fan", "controllers", "Fan"],
  ["logic.lighting", "controllers", "Light Controller"],
  ["logic.co2_controller", "controllers", "CO2 Controller"],
  ["logic.speed_controller", "controllers", "Speed Controller"],
  ["logic.changer", "blocks", "Changer"],
  ["notification.event", "blocks", "Event"],
  ["notification.create", "blocks", "Notification"],
  ["schedule.window", "blocks", "Timer"],
  ["schedule.impulse", "blocks", "Impulse Timer"],
]

/**
 * Variants come first, then the single functions, each in the order of its table; filtering keeps
 * that order.
 */
const PALETTE: readonly PaletteItem[] = [
  ...VARIANTS.flatMap(([capabilityId, group, names]) =>
    Object.entries(names).map(([subtype, name]) => ({
      key: `${capabilityId}:${subtype}`,
      capabilityId,
      subtype,
      name,
      group,
    })),
  ),
  ...SINGLES.map(([capabilityId, group, name]) => ({
    key: capabilityId,
    capabilityId,
    name,
    group,
  })),
]

/** What the editor offers of what the service can run. */
export function paletteItems(capabilities: readonly LogicCapability[]): PaletteItem[] {
  // A capability that the palette doesn't list adds nothing, and one with variants brings in all
  // of them.
  const offered = new Set(capabilities.map(({ id }) => id))
  return PALETTE.filter(({ capabilityId }) => offered.has(capabilityId))
}

/**
 * Both parts must match exactly: a function with variants has no name without its subtype, and a
 * single one such as logic.fan is found only when the subtype is undefined, not null.
 */
export const functionName = (capabilityId: string, subtype: unknown): string | undefined =>
  PALETTE.find((item) => item.capabilityId === capabilityId && item.subtype === subtype)?.name
