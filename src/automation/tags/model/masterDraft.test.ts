import { expect, it } from "vitest"
import type { TagRecord } from "@/core/tags"
import { draftOf, updateOf } from "./masterDraft"

const alerts: TagRecord = {
  tag_id: "00000000-0000-4000-8000-000000000001",
  tenant_id: null,
  slug: "notificacion:night",
  display_name: "Night",
  description: "After dark",
  kind: "user",
  category: "notificacion",
  version: 1,
}
const draft = draftOf(alerts)
const policy = draft.notif_config!

it.each([
  ["nothing changed", draft, null],
  ["a blank name", { ...draft, name: "  " }, null],
  ["a name", { ...draft, name: " Nights " }, { display_name: "Nights", description: "After dark" }],
  ["a cleared description", { ...draft, description: " " }, { display_name: "Night" }],
  [
    "the policy alone",
    { ...draft, notif_config: { ...policy, active: false } },
    {
      display_name: "Night",
      description: "After dark",
      notif_config: { ...policy, active: false },
    },
  ],
  [
    "a cleared quiet-hours time",
    {
      ...draft,
      name: "Nights",
      notif_config: { ...policy, quiet_hours: { ...policy.quiet_hours, start: "" } },
    },
    null,
  ],
])("sends what %s asks for", (_, changed, update) => {
  expect(updateOf(alerts, changed)).toEqual(update)
})
