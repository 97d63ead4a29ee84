import { z } from "zod"

const controllerPreset = z.object({
  id: z.string(),
  name: z.string(),
  /** As the service sent it, unset settings too: it wants the very same back to apply it. */
  payload: z.record(z.string(), z.unknown()).optional().catch(undefined),
  is_active: z.boolean().catch(false),
  is_default: z.boolean().catch(false),
  /** Stored settings that the service will not apply. */
  ignored_fields: z.array(z.string()).optional().catch(undefined),
})

const presetsReply = z.object({
  // One preset that can't be read doesn't take the others away.
  presets: z
    .array(z.unknown())
    .transform((list) => list.flatMap((item) => controllerPreset.safeParse(item).data ?? [])),
  active_preset_id: z.string().nullable().catch(null),
  active_state: z.enum(["matched", "modified", "unconfirmed", "none"]).optional().catch(undefined),
})

export type ControllerPreset = z.infer<typeof controllerPreset>
export const toPresetsReply = (answer: unknown) => presetsReply.parse(answer)
