import type { InfoSection } from "@/core/ui"
import { i18n, tKey } from "@/i18n"

const ALL_SECTIONS = [
  "what_it_is",
  "what_it_does",
  "how_to_use",
  "example",
  "troubleshooting",
] as const

export type InfoSectionId = (typeof ALL_SECTIONS)[number]

/** Reads the current language each time, so call it while rendering. */
export function infoSections(
  topic: string,
  sections: readonly InfoSectionId[] = ALL_SECTIONS,
): InfoSection[] {
  return sections.map((section) => ({
    label: i18n.t(`velkor_fan.info.labels.${section}`),
    content: i18n.t(tKey(`velkor_fan.info.${topic}.${section}`)),
  }))
}
