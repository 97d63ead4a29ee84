import type { FeatureFlags } from "@/core/config"
import type { Translate } from "@/i18n"

export type NavEntry = {
  id: string
  tab: string
  route: string
  /** Already translated. */
  labelKey: string
  glyphId: string
  children?: NavEntry[]
}

export type NavItem = NavEntry | "separator"

export function buildNavEntries(t: Translate, flags: FeatureFlags): NavItem[] {
  const entry = (tab: string, label: string, glyphId = tab, id = tab): NavEntry => ({
    id,
    tab,
    route: `/${tab}`,
    labelKey: label,
    glyphId,
  })
  const group = (shown: boolean, ...items: NavItem[]): NavItem[] =>
    shown ? [...items, "separator"] : []

  return [
    entry("overview", t("nav.overview", "Overview")),
    entry("rooms", t("nav.rooms", "Áreas"), "rooms", "areas"),
    entry("devices", t("nav.devices", "Dispositivos")),
    "separator",
    ...(flags.shops ? [entry("shops", t("nav.shops", "Shops & Gear"))] : []),
    entry("organizer", t("nav.organizer", "Organizador")),
    entry("automation", t("nav.automation", "Automatización"), "logic"),
    entry("history", t("nav.history", "Historial")),
    "separator",
    ...group(flags.ombriX, entry("ombrix", t("nav.ombrix", "OmbriX"))),
    ...group(flags.experts, entry("experts", t("nav.experts", "Expertos"))),
    ...group(flags.aiChat, entry("chat", t("nav.ai_assistant", "AI Assistant"), "ai")),
    ...group(true, entry("settings", t("nav.settings", "Ajustes"))),
  ]
}
