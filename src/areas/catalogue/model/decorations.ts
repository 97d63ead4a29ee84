import { publicFile } from "@/core/config"
export interface DecorationItem {
  /** Also the place of its picture below the icon folder. */
  id: string
  category: string
  labelKey: string
  defaultScale: number
}

export interface DecorationCategory {
  slug: string
  labelKey: string
  items: DecorationItem[]
}

function category(slug: string, items: [id: string, labelKey: string][]): DecorationCategory {
  return {
    slug,
    labelKey: `rooms.deco_category_${slug}`,
    items: items.map(([id, labelKey]) => ({ id, category: slug, labelKey, defaultScale: 1 })),
  }
}

export const DECORATION_CATEGORIES: DecorationCategory[] = [
  category("plants", [
    ["plants/cactus-opuntia", "rooms.deco_cactus_opuntia"],
    ["plants/carolina-reaper", "rooms.deco_carolina_reaper"],
    ["plants/lavandula", "rooms.deco_lavandula"],
    ["plants/pepinos", "rooms.deco_pepinos"],
    ["plants/sansevieria", "rooms.deco_sansevieria"],
    ["plants/tomates-cherry", "rooms.deco_tomates_cherry"],
    ["plants/garden-tray-2legs", "rooms.deco_garden_tray"],
  ]),
  category("electromech", [
    ["electromech/fan-icon", "rooms.deco_fan"],
    ["electromech/wall-fan", "rooms.deco_wall_fan"],
    ["electromech/wall-fan-rotary", "rooms.deco_wall_fan_rotary"],
    ["electromech/pump", "rooms.deco_pump"],
    ["electromech/valve", "rooms.deco_valve"],
    ["electromech/heater", "rooms.deco_heater"],
    ["electromech/relay-box", "rooms.deco_relay_box"],
  ]),
  category("technical", [
    ["infrastructure/co2-tank", "rooms.deco_co2_tank"],
    ["infrastructure/battery", "rooms.deco_battery"],
    ["security/camera", "rooms.deco_camera"],
    ["atmosphere/wind", "rooms.deco_wind"],
  ]),
  category("furniture", [
    ["furniture/table", "rooms.deco_table"],
    ["furniture/door", "rooms.deco_door"],
  ]),
]

const DECORATION_ITEMS = DECORATION_CATEGORIES.flatMap(({ items }) => items)

/** Ids that older plans hold, and the current items they stand for. */
const LEGACY_DECORATION_IDS: Readonly<Record<string, string>> = {
  sprout: "plants/sansevieria",
  flower: "plants/lavandula",
  droplets: "electromech/pump",
  sun: "infrastructure/battery",
  wind: "atmosphere/wind",
  "plants/cactus_opuntia": "plants/cactus-opuntia",
  "plants/carolina_reaper": "plants/carolina-reaper",
  "plants/tomates_cherry": "plants/tomates-cherry",
  "plants/garden_tray_2legs": "plants/garden-tray-2legs",
  "electromech/fan_icon": "electromech/fan-icon",
  "electromech/wall_fan": "electromech/wall-fan",
  "electromech/wall_fan_rotary": "electromech/wall-fan-rotary",
  "electromech/relay_box": "electromech/relay-box",
  "infrastructure/co2_tank": "infrastructure/co2-tank",
}

export function canonicalDecorationId(id: string): string {
  return Object.hasOwn(LEGACY_DECORATION_IDS, id) ? LEGACY_DECORATION_IDS[id]! : id
}

export function findDecoration(id: string): DecorationItem | null {
  return DECORATION_ITEMS.find((item) => item.id === id) ?? null
}

export function decorationIconPath(id: string): string {
  return publicFile(`/area-icons/${id}.svg`)
}
