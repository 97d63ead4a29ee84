import { expect, it } from "vitest"
import type { PlatformKind } from "@/core/platform"
import { getVisibleSettingsSections } from "./sections"

it.each<[PlatformKind, { localAi: boolean; ios: boolean }, string]>([
  ["native", { localAi: false, ios: false }, "billing privacy lan-sync updates about"],
  ["native", { localAi: true, ios: false }, "billing local-ai privacy lan-sync updates about"],
  ["native", { localAi: false, ios: true }, "billing privacy updates about"],
  ["desktop", { localAi: true, ios: false }, "billing privacy lan-receive updates about"],
  ["web", { localAi: true, ios: false }, "billing privacy about"],
])("lists for %s with %o what works there", (platform, { localAi, ios }, listed) => {
  const ids = getVisibleSettingsSections(platform, { localAi }, ios).map(({ id }) => id)
  expect(ids.join(" ")).toBe(`account general notifications ${listed}`)
})
