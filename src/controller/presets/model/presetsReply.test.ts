import { expect, it } from "vitest"
import { toPresetsReply } from "./presetsReply"

it("leaves out presets that can't be read, and keeps the others", () => {
  const sound = { id: "a", name: "Bloom", payload: { e2_name: null }, is_active: true }
  const odd = [null, { id: 7, name: "Veg" }, { id: "b", name: null }]
  const withoutSettings = { id: "c", name: "Rest", payload: "?", ignored_fields: 3 }
  const { presets } = toPresetsReply({ presets: [...odd, sound, withoutSettings] })
  expect(presets).toMatchObject([sound, { id: "c", payload: undefined, is_active: false }])
  expect(() => toPresetsReply("<html>")).toThrow()
})
