import { z } from "zod"
import { HISTORY_RANGES, type HistorySensorId, isHistorySensorId } from "@/history/sensors"

const text = z.string().min(1)

const contextSchema = z.object({
  expertId: text,
  origin: z.enum(["tab", "history", "area", "device", "overview"]),
  scope: z.object({ principalId: text, workspaceId: text }),
  areaId: text.nullable(),
  deviceIds: z.array(text).min(1),
  range: z.enum(HISTORY_RANGES.map(({ id }) => id)),
  timezone: text,
  sensors: z.array(z.custom<HistorySensorId>(isHistorySensorId)).min(1).optional(),
})

export type ExpertRunContext = z.infer<typeof contextSchema>

export function checkRunContext(context: unknown): ExpertRunContext {
  const { success, data } = contextSchema.safeParse(context)
  if (!success) throw new Error("EXPERT_INVALID_CONTEXT")
  return data
}
