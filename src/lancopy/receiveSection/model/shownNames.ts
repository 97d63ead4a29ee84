import type { LostLabel, RoomName } from "@/lancopy/merge"

const LONGEST_NAME = 60
const MOST_ROOMS = 12

/** Names come from another device: nothing in them may break the line or hide the rest. */
export function cleanName(name: string): string {
  const letters = [...name.replace(/[\p{Cc}\p{Cf}\p{Zl}\p{Zp}]/gu, "").trim()]
  return letters.length > LONGEST_NAME
    ? `${letters.slice(0, LONGEST_NAME - 1).join("")}…`
    : letters.join("")
}

export function roomList(rooms: readonly RoomName[], andMore: (count: number) => string): string {
  const shown = rooms.slice(0, MOST_ROOMS).map(({ id, name }) => cleanName(name) || id)
  const more = rooms.length - shown.length
  return shown.join(", ") + (more > 0 ? ` ${andMore(more)}` : "")
}

export function lostLabelList(labels: readonly LostLabel[]): string {
  return labels.map(({ room, label }) => `${label} (${room.name || room.id})`).join(", ")
}

export function byteSize(bytes: number, language: string): string {
  if (bytes < 1000) return `${bytes} B`
  const units = ["kB", "MB", "GB"]
  let value = bytes / 1000
  let unit = 0
  // The shown figure decides: 999,960 bytes are 1.0 MB and not 1000.0 kB.
  while (Math.round(value * 10) / 10 >= 1000 && unit < units.length - 1) {
    value /= 1000
    unit += 1
  }
  const digits = { minimumFractionDigits: 1, maximumFractionDigits: 1 }
  return `${new Intl.NumberFormat(language, digits).format(value)} ${units[unit]}`
}
