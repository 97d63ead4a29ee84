import {
  Activity,
  ArrowLeftRight,
  Bell,
  CalendarClock,
  Combine,
  Cpu,
  Fan,
  Gauge,
  Lightbulb,
  type LucideIcon,
  Thermometer,
  Timer,
  Wind,
  Zap,
} from "lucide-react"

const KINDS = new Map<string, { color: string; icon: LucideIcon }>([
  ["trigger", { color: "#10b981", icon: Activity }],
  ["condition", { color: "#06b6d4", icon: Combine }],
  ["action", { color: "#f59e0b", icon: Zap }],
  ["device", { color: "#3b82f6", icon: Cpu }],
])

/** The first word that a capability's id contains decides. */
const ICONS: [word: string, icon: LucideIcon][] = [
  ["gate", Combine],
  ["compare", ArrowLeftRight],
  ["thermostat", Thermometer],
  ["fan", Fan],
  ["co2", Wind],
  ["speed", Gauge],
  ["delay", Timer],
  ["schedule", CalendarClock],
  ["window", CalendarClock],
  ["impulse", Timer],
  ["notification", Bell],
  ["event", Bell],
  ["lighting", Lightbulb],
  ["changer", ArrowLeftRight],
  ["sensor", Activity],
  ["relay", Zap],
]

export const kindColor = (kind: string) => KINDS.get(kind)?.color ?? "#06b6d4"

export function nodeIcon(capabilityId: string, kind: string): LucideIcon {
  const id = capabilityId.toLowerCase()
  const named = ICONS.find(([word]) => id.includes(word))
  return named?.[1] ?? KINDS.get(kind)?.icon ?? Combine
}
