import type { TagNotifConfig } from "@/core/tags"
import { plainNumber } from "@/i18n"

export const TAG_NOTIF_LEVELS = ["info", "warning", "critical"] as const
export type TagNotifLevel = (typeof TAG_NOTIF_LEVELS)[number]
export const TAG_NOTIF_LEVEL_LABELS: Record<TagNotifLevel, string> = {
  info: "Info",
  warning: "Aviso",
  critical: "Crítico",
}

export const TAG_NOTIF_CHANNELS = ["in_app", "push"] as const
export type TagNotifChannel = (typeof TAG_NOTIF_CHANNELS)[number]
export const TAG_NOTIF_CHANNEL_LABELS: Record<TagNotifChannel, string> = {
  in_app: "En app",
  push: "Push",
}

/** "auto" is no longer offered: such a group warns. */
export function shownLevel(level: TagNotifConfig["level"]): TagNotifLevel {
  return level === "auto" ? "warning" : level
}

export function toggleChannel(
  chosen: readonly TagNotifChannel[],
  channel: TagNotifChannel,
): TagNotifChannel[] {
  if (chosen.includes(channel)) return chosen.filter((id) => id !== channel)
  return TAG_NOTIF_CHANNELS.filter((id) => id === channel || chosen.includes(id))
}

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value))

export const repeatInterval = (minutes: number, seconds: number) =>
  clamp(minutes * 60 + seconds, 1, 86_400)

export function integerWithin(text: string, min: number, max: number): number {
  const value = text.trim() === "" ? Number.NaN : Number(plainNumber(text))
  return Number.isFinite(value) ? clamp(Math.round(value), min, max) : min
}
