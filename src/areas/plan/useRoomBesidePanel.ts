/*
 * Moves the React Flow view when something just added would lie under the open panel, and puts the
 * view back once the panel closes. The caller has to attach the returned ref to the element that
 * contains both the plan and the panel's aside, since the widths are measured there. The sums take
 * the panel to be at the left edge.
 */
import { useReactFlow, type Viewport } from "@xyflow/react"
import { useEffect, useRef } from "react"
import { DECORATION_SIZE } from "@/areas/stage"
import type { RoomLayout } from "@/places/layout"

const GAP = 8

/** On a phone the panel covers the middle of the plan, where new things land: the view moves aside. */
export function useRoomBesidePanel(layout: RoomLayout, isPanelOpen: boolean) {
  const { getViewport, setViewport } = useReactFlow()
  const frame = useRef<HTMLDivElement>(null)
  // Starts with the first layout, so what is already in the room doesn't count as added.
  const known = useRef(layout)
  const before = useRef<Viewport | null>(null)

  useEffect(() => {
    const added = findAdded(known.current, layout)
    // Updated before the early return, so a thing added while the panel was closed isn't taken for
    // a new one later.
    known.current = layout
    const aside = frame.current?.querySelector("aside")
    if (!added || !aside || !frame.current) return
    const view = getViewport()
    const size = DECORATION_SIZE * view.zoom
    const left = view.x + added.x * view.zoom
    const free = frame.current.clientWidth - aside.offsetWidth
    if (left >= aside.offsetWidth + GAP) return
    // Several additions in a row keep the view from before the first move, and that is the one
    // restored.
    before.current ??= view
    // Centres the thing in the free strip. With a frame of 400, a panel of 200 and a thing 60
    // wide, wanted is 200 + 70 = 270; from left 100 the view shifts by 170.
    const wanted = aside.offsetWidth + Math.max(GAP, (free - size) / 2)
    void setViewport({ ...view, x: view.x + wanted - left }, { duration: 200 })
  }, [layout, getViewport, setViewport])

  useEffect(() => {
    if (isPanelOpen || !before.current) return
    // At once: the next touch is often for the thing that was just added.
    void setViewport(before.current)
    before.current = null
  }, [isPanelOpen, setViewport])

  return frame
}

/**
 * Finds one new thing by its id, decorations before devices. A layout in which things were only
 * moved or removed gives undefined.
 */
function findAdded(before: RoomLayout, now: RoomLayout) {
  const ids = new Set(before.decorations.map(({ id }) => id))
  const decoration = now.decorations.find(({ id }) => !ids.has(id))
  if (decoration) return decoration
  const device = Object.keys(now.devices).find((id) => !Object.hasOwn(before.devices, id))
  return device === undefined ? undefined : now.devices[device]
}
