/**
 * Looks up release notes by exact version; a version without an entry gives an empty list, not an
 * error.
 */
const WHATS_NEW_NOTES: Record<string, string[]> = {
  "1.0.6": [
    "Instalador de actualizaciones mejorado (gdebi-gtk)",
    "Corrección de bugs en el sistema OTA",
    "Timeout de instalación: 5 minutos",
  ],
  "1.0.5": [
    "Sistema de actualizaciones OTA automático",
    "Detección de nueva versión desde Ajustes",
  ],
}

/**
 * Hands out the table's own array, so callers must not modify it. The own-key check keeps
 * inherited names such as "toString" from matching.
 */
export const whatsNewNotes = (version: string): string[] =>
  Object.hasOwn(WHATS_NEW_NOTES, version) ? WHATS_NEW_NOTES[version]! : []

/**
 * False for an unknown version and also for an entry with an empty list.
 */
export const hasWhatsNewNotes = (version: string) => whatsNewNotes(version).length > 0
