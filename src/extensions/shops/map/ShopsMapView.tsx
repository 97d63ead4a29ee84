/*
 * Wraps the map object from createShopsMap in a component. One effect creates it on mount and
 * removes it on unmount; two others hand it new tiles or markers without building it again. A
 * notice shows while the map's last report through its callback was false.
 */
import { useEffect, useRef, useState } from "react"
import { useTranslation } from "@/i18n"
import type { ShopMarker } from "../model/markers"
import { createShopsMap, type ShopsMap } from "./leafletMap"
import { MAP_TILES, type MapStyle } from "./mapStyles"

type ShopsMapViewProps = { style: MapStyle; markers: readonly ShopMarker[] }

export function ShopsMapView({ style, markers }: ShopsMapViewProps) {
  const { t } = useTranslation()
  const element = useRef<HTMLDivElement>(null)
  // State rather than a ref, so that setting it triggers the two effects that were waiting for a
  // map.
  const [map, setMap] = useState<ShopsMap | null>(null)
  const [isMissing, setMissing] = useState(false)

  useEffect(() => {
    if (!element.current) return
    const created = createShopsMap(element.current, (visible) => setMissing(!visible))
    setMap(created)
    return () => {
      created.remove()
      // Keeps later effects from using the removed map.
      setMap(null)
    }
  }, [])
  // Skipped while there is no map, and run again when either value changes.
  useEffect(() => map?.showTiles(MAP_TILES[style]), [map, style])
  useEffect(() => map?.showMarkers(markers), [map, markers])

  return (
    <div className="relative isolate size-full">
      <div ref={element} data-testid="shops-map" className="size-full bg-[#1a1a2e]!" />
      {isMissing && (
        <p
          role="status"
          data-testid="map-missing"
          className="pointer-events-none absolute inset-x-3 top-3 z-[1000] mx-auto w-fit rounded-md bg-card px-3 py-2 text-center text-sm text-card-foreground shadow-md"
        >
          {t("shops.map_unavailable")}
        </p>
      )}
    </div>
  )
}
