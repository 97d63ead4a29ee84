/*
 * Wraps a Leaflet map in a small handle that swaps the tile layer, redraws the shop markers and
 * tears everything down. Tiles and markers are independent, so markers stay usable while tiles are
 * absent or failing, and `onTiles` reports which case holds. The handle must be removed by its
 * owner, since a resize observer runs until then.
 */
import * as L from "leaflet"
import "leaflet/dist/leaflet.css"
import { i18n } from "@/i18n"
import type { ShopMarker } from "../model/markers"
import type { MapTiles } from "./mapStyles"
import "./map.css"

export interface ShopsMap {
  showTiles(tiles: MapTiles): void
  showMarkers(markers: readonly ShopMarker[]): void
  remove(): void
}

/** `onTiles` tells whether the map itself can be seen, beside its markers. */
export function createShopsMap(
  element: HTMLElement,
  onTiles: (visible: boolean) => void,
): ShopsMap {
  const map = L.map(element, {
    center: [50, 10],
    zoom: 5,
    attributionControl: false,
    zoomControl: false,
  })
  L.control
    .zoom({
      zoomInTitle: i18n.t("rooms.aria_zoom_in"),
      zoomOutTitle: i18n.t("rooms.aria_zoom_out"),
    })
    .addTo(map)
  L.control.attribution({ prefix: false }).addTo(map)
  map.on("popupopen", ({ popup }) => {
    const closeButton = popup.getElement()?.querySelector(".leaflet-popup-close-button")
    closeButton?.setAttribute("aria-label", i18n.t("common.close"))
  })
  const markerLayer = L.layerGroup().addTo(map)
  let tileLayer: L.TileLayer | null = null

  // Leaflet caches the size of its container, so it must be told when the panel or window resizes
  // the element.
  const observer = new ResizeObserver(() => map.invalidateSize())
  observer.observe(element)

  return {
    showTiles({ address, attribution, className }) {
      tileLayer?.remove()
      tileLayer = null
      onTiles(address !== undefined)
      if (!address) return
      let loaded = false
      const layer = L.tileLayer(address, {
        attribution,
        className,
        subdomains: "abcd",
        maxZoom: 19,
      })
      layer.on("tileload", () => {
        loaded = true
        // Events of a replaced layer may still arrive; the comparison keeps them from reporting on
        // the current one.
        if (layer === tileLayer) onTiles(true)
      })
      layer.on("tileerror", () => {
        // One loaded tile is enough to count as visible, so later single failures are ignored.
        if (!loaded && layer === tileLayer) onTiles(false)
      })
      tileLayer = layer.addTo(map)
    },
    showMarkers(markers) {
      markerLayer.clearLayers()
      for (const { shop, colour } of markers) {
        const name = document.createElement("span")
        // Set as text, because Leaflet would read a string popup as HTML.
        name.textContent = shop.name
        const marker = L.marker([shop.lat, shop.lng], { icon: dot(colour), title: shop.name })
        marker.bindPopup(name).addTo(markerLayer)
      }
    },
    remove() {
      // Disconnected first, so that no resize reaches a removed map.
      observer.disconnect()
      map.remove()
    },
  }
}

function dot(colour: string): L.DivIcon {
  const circle = document.createElement("span")
  circle.className = "shop-marker"
  circle.style.background = colour
  // Half of 12 is 6: the anchor puts the middle of the dot on the shop's position.
  return L.divIcon({ html: circle, className: "", iconSize: [12, 12], iconAnchor: [6, 6] })
}
