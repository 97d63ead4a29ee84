/*
 * Lists the dashboard's tabs in the order the strip shows them, and decides whether the CO₂ tab
 * can be opened.
 */
import type { DashboardTabId } from "@/controller/panel"
import { publicFile } from "@/core/config"
import type { TextKey } from "@/i18n"

interface DashboardTab {
  id: DashboardTabId
  label: TextKey
  /** The icon that the controller's own display shows for it. */
  firmwareIcon?: { id: number; image: string }
}

/**
 * A tab without a `firmwareIcon` keeps its regular icon on mobile too.
 */
export const DASHBOARD_TABS: readonly DashboardTab[] = [
  { id: "overview", label: "velkor_fan.tabs.overview" },
  {
    id: "co2",
    label: "velkor_fan.tabs.co2",
    firmwareIcon: { id: 429, image: publicFile("/co2-fan-icons/tab-co2.png") },
  },
  {
    id: "light",
    label: "velkor_fan.tabs.light",
    firmwareIcon: { id: 432, image: publicFile("/co2-fan-icons/tab-light.png") },
  },
  {
    id: "fan",
    label: "velkor_fan.tabs.fan",
    firmwareIcon: { id: 430, image: publicFile("/co2-fan-icons/tab-fan.png") },
  },
  {
    id: "exits",
    label: "velkor_fan.tabs.exits",
    firmwareIcon: { id: 433, image: publicFile("/co2-fan-icons/tab-exits.png") },
  },
  { id: "general", label: "velkor_fan.tabs.general" },
]

const SENSORS_WITH_CO2 = [3, 67]

/**
 * A missing type leaves the tab open; only a type that is present and not in the list blocks it.
 * `Number` lets the text "67" match as well.
 */
export const isCo2TabAvailable = (sensorType: unknown): boolean =>
  sensorType === undefined || sensorType === null || SENSORS_WITH_CO2.includes(Number(sensorType))
