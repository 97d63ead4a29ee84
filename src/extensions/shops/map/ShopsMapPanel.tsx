/*
 * Holds the map's own settings and combines them with the shared store into markers for the map
 * view. On desktop the toolbar and filter panel change that local state, and the new values flow
 * down again as props. On phones only the map is shown, and the collapse flag decides whether it
 * is mounted at all.
 */
import { useMemo, useState } from "react"
import { lazyPart } from "@/core/lazy"
import { cn } from "@/core/ui"
import { BUILTIN_SHOPS } from "../model/builtinShops"
import { shopMarkers } from "../model/markers"
import { useShopsGearStore } from "../shopsStore"
import { MapFilterPanel } from "./MapFilterPanel"
import { MapToolbar, type OpenTool } from "./MapToolbar"
import type { MapStyle } from "./mapStyles"

/** The map's library is loaded with the first map. */
const ShopsMapView = lazyPart(() => import("./ShopsMapView").then((m) => m.ShopsMapView))

export function ShopsMapPanel({ isMobile }: { isMobile: boolean }) {
  const { activeView, shopFilter, equipment, shoppingList, mapCollapsed, mapUndocked } =
    useShopsGearStore()
  const [style, setStyle] = useState<MapStyle>("warm")
  const [openTool, setOpenTool] = useState<OpenTool>(null)
  const [search, setSearch] = useState<string | null>(null)
  const [categories, setCategories] = useState<ReadonlySet<string>>(new Set())
  // Keeps the same result until an input changes, because the map view shows its markers again
  // when it gets another array. A closed search counts as empty text.
  const markers = useMemo(
    () =>
      shopMarkers(BUILTIN_SHOPS, {
        view: activeView,
        filter: shopFilter,
        equipment,
        shoppingList,
        search: search ?? "",
      }),
    [activeView, shopFilter, equipment, shoppingList, search],
  )

  // Collapsing unmounts the map view as well as shrinking the box, so showing it again builds a
  // new map.
  if (isMobile) {
    return (
      <div
        data-testid="map-panel"
        className={cn(
          "shrink-0 overflow-hidden bg-[#1a1a2e] transition-[height] duration-400",
          mapCollapsed ? "h-0" : "h-[200px]",
        )}
      >
        {!mapCollapsed && <ShopsMapView style={style} markers={markers} />}
      </div>
    )
  }
  // Must come after the hooks above, which have to run in the same order in every render.
  if (mapUndocked) return null

  const toggleCategory = (id: string) =>
    setCategories((active) => {
      // React can skip the render when it gets the same object, so the set is copied before it is
      // changed.
      const next = new Set(active)
      // delete returns false for a missing id: from cbd alone, pressing club gives both and
      // pressing cbd gives none.
      if (!next.delete(id)) next.add(id)
      return next
    })
  const isFiltering = openTool === "filter"
  return (
    <div data-testid="map-panel" className="flex min-w-0 flex-1 flex-col bg-[#1a1a2e]">
      <MapToolbar
        style={style}
        onStyle={setStyle}
        openTool={openTool}
        onOpenTool={setOpenTool}
        search={search}
        onSearch={setSearch}
      />
      <div className={cn("relative min-h-0 flex-1", isFiltering ? "p-[2px]" : "p-[5mm]")}>
        <div className="size-full overflow-hidden rounded-[8px]">
          <ShopsMapView style={style} markers={markers} />
        </div>
        <MapFilterPanel
          isOpen={isFiltering}
          activeCategories={categories}
          onToggleCategory={toggleCategory}
          onClose={() => setOpenTool(null)}
        />
      </div>
    </div>
  )
}
