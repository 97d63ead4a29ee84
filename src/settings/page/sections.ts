import {
  Bell,
  Coins,
  Cpu,
  Download,
  Info,
  type LucideIcon,
  MonitorUp,
  RefreshCw,
  ShieldCheck,
  UserRound,
} from "lucide-react"
import { type FeatureFlags, features } from "@/core/config"
import { isIos, type PlatformKind } from "@/core/platform"
import type { TextKey } from "@/i18n"

interface SettingsSection {
  id: string
  icon: LucideIcon
  labelKey: TextKey
  visibleOn?: readonly PlatformKind[]
  hiddenOnIos?: boolean
}

const label = <Id extends string>(id: Id) => `settings.sections.${id}` as const

/** In the order in which they are listed. */
export const SETTINGS_SECTIONS = [
  { id: "account", icon: UserRound, labelKey: label("profile") },
  { id: "general", icon: UserRound, labelKey: label("general") },
  { id: "notifications", icon: Bell, labelKey: label("notifications") },
  { id: "billing", icon: Coins, labelKey: label("billing") },
  { id: "local-ai", icon: Cpu, labelKey: label("local_ai"), visibleOn: ["native"] },
  { id: "privacy", icon: ShieldCheck, labelKey: label("privacy") },
  {
    id: "lan-sync",
    icon: MonitorUp,
    labelKey: label("lan_sync"),
    visibleOn: ["native"],
    hiddenOnIos: true,
  },
  { id: "lan-receive", icon: Download, labelKey: label("lan_receive"), visibleOn: ["desktop"] },
  { id: "updates", icon: RefreshCw, labelKey: label("updates"), visibleOn: ["native", "desktop"] },
  { id: "about", icon: Info, labelKey: label("about") },
] as const satisfies readonly SettingsSection[]

export type SettingsSectionId = (typeof SETTINGS_SECTIONS)[number]["id"]

export function getVisibleSettingsSections(
  platform: PlatformKind,
  flags: Pick<FeatureFlags, "localAi"> = features,
  onIos = isIos(),
) {
  return SETTINGS_SECTIONS.filter((section: SettingsSection) => {
    if (section.id === "local-ai" && !flags.localAi) return false
    if (section.hiddenOnIos && onIos) return false
    return section.visibleOn?.includes(platform) ?? true
  })
}
