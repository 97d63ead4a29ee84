import { expect, it } from "vitest"
import { i18n } from "@/i18n"
import { assignTimelineLanes, type TimelineItem } from "@/organizer/items/schedule"
import { reelTargetsForLane } from "@/organizer/timeline/rays"
import { searchTimelineItems, sortTimelineItems } from "./model/order"

const NOW = Date.UTC(2026, 2, 10, 12)
const HOUR = 3_600_000

const item = (id: string, state: TimelineItem["state"], inHours: number, kind = "task") =>
  ({
    id,
    kind,
    state,
    title: id,
    start: new Date(NOW + inHours * HOUR),
    durationMin: 30,
    columnIndex: 0,
  }) as TimelineItem
const ids = (items: readonly TimelineItem[]) => items.map(({ id }) => id).join(" ")

it("calls attention to what is overdue, then to what is near, within the arc", () => {
  const items = [
    item("done-3h-ago", "done", -3),
    item("done-in-2h", "done", 2),
    item("soon", "pending", 1),
    item("two-days-late", "overdue", -48),
    item("far", "pending", 100 * 24),
  ]
  const source = { items, lanes: assignTimelineLanes(items), nowMs: NOW }
  expect(ids(reelTargetsForLane({ ...source, arcDays: 90 }, 0))).toBe(
    "two-days-late soon done-in-2h done-3h-ago",
  )
  expect(ids(reelTargetsForLane({ ...source, arcDays: 180 }, 0))).toContain("far")
  expect(reelTargetsForLane({ ...source, arcDays: 90 }, 1)).toEqual([])
})

it("sorts by time within states and kinds", () => {
  const items = [
    item("b", "done", -5),
    item("c", "pending", 1, "event"),
    item("a", "overdue", -9),
    item("d", "pending", 2),
  ]
  expect(ids(sortTimelineItems(items, "date"))).toBe("a b c d")
  expect(ids(sortTimelineItems(items, "status"))).toBe("a c d b")
  expect(ids(sortTimelineItems(items, "type"))).toBe("a b d c")
})

it("finds words in any case, and lists eight at most", () => {
  const items = Array.from({ length: 9 }, (_, index) => item(`Water tent ${index}`, "pending", 1))
  expect(searchTimelineItems(items, "  WATER ")).toHaveLength(8)
  expect(searchTimelineItems(items, "tent 8")).toHaveLength(1)
  expect(searchTimelineItems(items, "  ")).toEqual([])
})

it("repeats a search without results as it was typed", () => {
  const query = "$& {{query}}"
  expect(i18n.t("organizer.timeline_search_no_results", { query })).toBe(
    `No results for "${query}"`,
  )
})
