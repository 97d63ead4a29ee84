import type { AiDrawerContext } from "../drawerStore"
import type { ContextHighlight } from "../highlightsStore"

/** What a question tells the assistant about the place it is asked from. */
export interface UserContext {
  current_window?: string
  current_tab?: string
  current_subtab?: string
  selected_device_id?: string
  focused_entity_type?: string
  focused_entity_id?: string
  focused_entity_name?: string
  relevant_tags: string[]
  highlights: ContextHighlight[]
}

export interface EntityReference {
  type: string
  id: string
}

const firstOf = (highlights: ContextHighlight[], source: ContextHighlight["source"]) =>
  highlights.find((highlight) => highlight.source === source)

/** The entity in focus; its type ends at the first colon. */
export function focusedEntity(highlights: ContextHighlight[]): EntityReference | null {
  const [, type, id] = /^([^:]+):(.+)$/s.exec(firstOf(highlights, "entity")?.value ?? "") ?? []
  return type && id ? { type, id } : null
}

export function relevantTags(
  context: AiDrawerContext | null,
  highlights: ContextHighlight[],
): string[] {
  const highlighted = highlights.filter(({ source }) => source === "tag").map(({ value }) => value)
  return [...new Set([...(context?.highlights ?? []), ...highlighted])]
}

export function buildUserContext(
  context: AiDrawerContext | null,
  highlights: ContextHighlight[],
  path?: string,
): UserContext | null {
  const entity = focusedEntity(highlights)
  const members = {
    current_window: path === "/" ? undefined : path,
    current_tab: context?.tabId,
    current_subtab: context?.subTabId,
    selected_device_id: context?.selectedDeviceId ?? firstOf(highlights, "device")?.value,
    focused_entity_type: entity?.type,
    focused_entity_id: entity?.id,
    focused_entity_name: entity && firstOf(highlights, "entity")?.label,
  }
  const known = Object.fromEntries(Object.entries(members).filter(([, value]) => value))
  const relevant_tags = relevantTags(context, highlights)
  if (Object.keys(known).length + relevant_tags.length + highlights.length === 0) return null
  return { ...known, relevant_tags, highlights }
}
