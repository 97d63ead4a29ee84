/*
 * Reads and changes the automatic tasks, either at the assistant's service or, in end-to-end mode,
 * in the demo list. Both the query and the mutation choose between the two on each call, and they
 * share one query key, so a change names the list it touches.
 */
import { queryOptions } from "@tanstack/react-query"
import { toast } from "sonner"
import { z } from "zod"
import { askAi } from "@/assistant/service/requests"
import { readableRecords } from "@/core/answers"
import { isEndToEndMode } from "@/core/config"
import { failureReason, pathSegment } from "@/core/http"
import { useSendOnce } from "@/core/reads"
import { type TextKey, useTranslation } from "@/i18n"

/**
 * Only `task_id` is essential: a missing or malformed name or status becomes an empty string
 * instead of failing the record.
 */
const autoTask = z.object({
  task_id: z.string(),
  name: z.string().catch(""),
  status: z.string().catch(""),
})

export type AutoTask = z.infer<typeof autoTask>

/**
 * Imported on demand, so the demo data is loaded only when end-to-end mode asks for it.
 */
const demo = () => import("./demoTasks")

export const autoTaskQueries = {
  all: ["auto-tasks"] as const,
  list: () =>
    queryOptions({
      queryKey: autoTaskQueries.all,
      staleTime: 30_000,
      queryFn: async () => {
        if (isEndToEndMode()) return (await demo()).listDemoTasks()
        return readableRecords(
          autoTask,
          (await askAi<{ items?: unknown }>("GET", "/auto-tasks")).items,
        )
      },
    }),
}

type Change = "paused" | "enabled" | "deleted"

const FAILURES: Record<Change, TextKey> = {
  paused: "ai_chat.task_pause_error",
  enabled: "ai_chat.task_enable_error",
  deleted: "ai_chat.task_delete_error",
}

export function useChangeAutoTask(taskId: string) {
  const { t } = useTranslation()
  return useSendOnce({
    mutationFn: async (change: Change) => {
      if (isEndToEndMode()) return (await demo()).changeDemoTask(taskId, change)
      const path = `/auto-tasks/${pathSegment(taskId)}`
      // Deleting is a request of its own, while pausing and enabling send the new status as a
      // partial update.
      if (change === "deleted") await askAi("DELETE", path)
      else await askAi("PATCH", path, { data: { status: change } })
    },
    touches: [autoTaskQueries.all],
    // The message depends on the change that was attempted, so a failed pause isn't reported as a
    // failed deletion.
    onError: (error, change) => toast.error(t(FAILURES[change], { message: failureReason(error) })),
  })
}
