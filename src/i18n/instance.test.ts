import { afterEach, expect, it, vi } from "vitest"
import { i18n, tKey } from "./index"

afterEach(() => i18n.changeLanguage("en"))

it.each([
  ["es", "settings.title", undefined, "Ajustes"],
  ["es-AR", "settings.title", undefined, "Ajustes"],
  ["la-VA", "settings.title", undefined, "Settings"],
  ["en", "rooms.count", { count: 0 }, "No areas yet."],
  ["en", "rooms.count", { count: 1 }, "1 area"],
  ["en", "rooms.count", { count: 2 }, "2 areas"],
  ["es", "rooms.simple_device_count", { count: 0 }, "0 equipos"],
  ["fr", "rooms.simple_device_count", { count: 0 }, "0 appareil"],
  ["fr", "rooms.simple_device_count", { count: 2 }, "2 appareils"],
  ["pl", "rooms.simple_device_count", { count: 1 }, "1 urządzenie"],
  ["pl", "rooms.simple_device_count", { count: 3 }, "Urządzenia: 3"],
  ["it", "rooms.count", { count: 1 }, "Aree: 1"],
  ["it", "settings.lan_sync.start", undefined, "Scan the desktop's QR code"],
  ["en", "no.such.key", undefined, "no.such.key"],
  ["es", "ai_chat.panel_history", { defaultValue: "Historial" }, "Historial"],
  ["en", "overview.v2.open_device", { name: "<b>&</b>" }, "Open <b>&</b>"],
  [
    "en",
    "overview.v2.open_device",
    { name: "$& $t(settings.title) {{name}}" },
    "Open $& $t(settings.title) {{name}}",
  ],
  ["en", "organizer.timeline_search_no_results", undefined, 'No results for "{{query}}"'],
])("%s shows %s with %o as %s", async (language, key, values, text) => {
  await i18n.changeLanguage(language)
  expect(i18n.t(tKey(key), values)).toBe(text)
})

it("fills the text at the call when no table holds the key", () => {
  expect(i18n.t(tKey("x.cost"), "Coste: {{cost}} $t(a)", { cost: 3 })).toBe("Coste: 3 $t(a)")
})

it("starts in the host's language, with English until its texts are there", async () => {
  vi.resetModules()
  vi.stubGlobal("navigator", { language: "es-AR" })
  const { i18n: fresh, textsReady } = await import("./index")

  expect(fresh.t("settings.title")).toBe("Settings")
  await textsReady
  expect([fresh.language, fresh.t("settings.title")]).toEqual(["es-AR", "Ajustes"])
  vi.unstubAllGlobals()
})

it("starts in English where the host names no real language", async () => {
  vi.resetModules()
  vi.stubGlobal("navigator", { language: "C" })
  const { i18n: fresh, textsReady } = await import("./index")

  await textsReady
  expect(fresh.language).toBe("en")
  vi.unstubAllGlobals()
})
