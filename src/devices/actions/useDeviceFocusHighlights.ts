import { useEffect } from "react"
import { type ContextHighlight, useAiContextHighlightsStore } from "@/assistant/context/screen"
import { useEntityTags } from "@/core/tags"

const FOCUS = "focus:"

/** Tells the assistant which device the grower has open; the last one stays until the next. */
export function useDeviceFocusHighlights(deviceId: string | null): void {
  const { data } = useEntityTags("device", deviceId)
  const tags = data?.tags

  useEffect(() => {
    if (!deviceId) return
    const focus: ContextHighlight[] = [
      { id: `${FOCUS}device`, source: "device", label: "Dispositivo en foco", value: deviceId },
      ...(tags ?? []).map((tag) => ({
        id: `${FOCUS}tag:${tag.slug}`,
        source: "tag" as const,
        label: tag.display_name,
        value: tag.slug,
      })),
    ]
    useAiContextHighlightsStore.setState(({ highlights }) => ({
      highlights: [...highlights.filter(({ id }) => !id.startsWith(FOCUS)), ...focus],
    }))
  }, [deviceId, tags])
}
