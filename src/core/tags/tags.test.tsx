import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, renderHook, waitFor } from "@testing-library/react"
import type { ReactNode } from "react"
import { expect, it } from "vitest"
import { answerRequests, type FakeAnswer } from "@/core/http/testing"
import { groupTags, visibleTagCategoriesFor } from "./model/categories"
import { parseAutomationConfig, parseNotifConfig, type TagRecord, tagRecord } from "./model/records"
import { normalizeTagName } from "./model/tagName"
import {
  useAttachTagMutation,
  useCreateTagMutation,
  useEntityTags,
  useTags,
  useUpdateTagMutation,
} from "./queries"

const DEVICE = "00000000-0000-4000-8000-000000000001"

const cache = new QueryClient({ defaultOptions: { mutations: { retry: 2, retryDelay: 0 } } })

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={cache}>{children}</QueryClientProvider>
)

it("creates a tag once, even when the answer is lost", async () => {
  const sent = answerRequests(() => ({ status: 0 }))
  const { result } = renderHook(useCreateTagMutation, { wrapper })

  await act(() => result.current.mutateAsync({ slug: "area:a", display_name: "A" }).catch(() => {}))

  expect(sent).toHaveLength(1)
})

it("reads an entity's tags again even after a failed link", async () => {
  const ofEntity = { entity_type: "device", entity_id: DEVICE, entity_subref: null, tags: [] }
  const sent = answerRequests(
    ({ line }): FakeAnswer => (line.startsWith("GET") ? { data: ofEntity } : { status: 409 }),
  )
  const { result } = renderHook(
    () => ({
      tags: useEntityTags("device", DEVICE),
      attach: useAttachTagMutation("device", DEVICE),
    }),
    { wrapper },
  )
  await waitFor(() => expect(result.current.tags.isSuccess).toBe(true))

  result.current.attach.mutate({ tag_id: DEVICE, entity_type: "device", entity_id: DEVICE })
  await waitFor(() => expect(sent.filter(({ line }) => line.startsWith("GET"))).toHaveLength(2))
})

it("shows a saved change although the list can't be read again", async () => {
  const tag = { tag_id: DEVICE, tenant_id: null, slug: "area:a", kind: "user", version: 1 }
  let isReadable = true
  answerRequests(({ line }): FakeAnswer => {
    if (line.startsWith("PATCH")) return { data: { ...tag, display_name: "New" } }
    return isReadable ? { data: [{ ...tag, display_name: "Old" }] } : { status: 503 }
  })
  const { result } = renderHook(() => ({ tags: useTags(), update: useUpdateTagMutation() }), {
    wrapper,
  })
  await waitFor(() => expect(result.current.tags.data?.[0]?.display_name).toBe("Old"))

  isReadable = false
  await act(() =>
    result.current.update.mutateAsync({ tagId: DEVICE, payload: { display_name: "New" } }),
  )
  await waitFor(() => expect(result.current.tags.data?.[0]?.display_name).toBe("New"))
})

it("fills missing settings and refuses impossible ones", () => {
  expect(parseNotifConfig({ level: "critical" })).toMatchObject({
    level: "critical",
    channels: ["in_app", "push"],
    quiet_hours: { enabled: false, start: "22:00", end: "07:00", except_critical: true },
    repeat: { enabled: false, every_seconds: 1800, max: 3 },
  })
  for (const start of ["24:00", "7:00"]) {
    expect(() => parseNotifConfig({ quiet_hours: { start } })).toThrow("expected HH:MM")
  }
  const stored = { tag_id: DEVICE, tenant_id: null, slug: "notificacion:a", display_name: "A" }
  const quiet_hours = { enabled: true, start: "", end: "06:30" }
  const tag = tagRecord.parse({
    ...stored,
    kind: "user",
    version: 1,
    notif_config: { quiet_hours },
  })
  expect(tag.notif_config?.quiet_hours).toMatchObject({ start: "22:00", end: "06:30" })
  expect(() => parseAutomationConfig({ criteria: "x".repeat(257) })).toThrow()
})

it("groups tags by the categories that this build shows", () => {
  const tag = (category: string, display_name: string) => ({ category, display_name }) as TagRecord
  const visible = visibleTagCategoriesFor({ tagRoutines: false, tagFreeLabels: false })
  const groups = groupTags([tag("area", "B"), tag("area", "a"), tag("automation", "C")], visible)

  expect(groups).toEqual({
    notificacion: [],
    area: [tag("area", "a"), tag("area", "B")],
    device: [],
  })
})

it.each([
  ["Sala Grande #2", "sala_grande_2"],
  ["Ñandú", "nandu"],
  ["---", ""],
])("names %s %j", (name, slug) => {
  expect(normalizeTagName(name)).toBe(slug)
})
