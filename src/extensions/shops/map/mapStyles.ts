/*
 * Maps each map style to the tile address, attribution and optional CSS class that a Leaflet tile
 * layer takes, with the addresses and credits read from the build configuration.
 */
import { BUILD_CONFIG } from "@/core/config"

export const MAP_STYLES = ["warm", "dark", "satellite"] as const
export type MapStyle = (typeof MAP_STYLES)[number]

export interface MapTiles {
  /** Holds {z}, {x} and {y}; absent where the deployment names no provider. */
  address: string | undefined
  attribution: string | undefined
  className?: string
}

/**
 * Keyed by `MapStyle`, so a style added to the list fails to compile until it has tiles here.
 */
export const MAP_TILES: Record<MapStyle, MapTiles> = {
  warm: {
    address: BUILD_CONFIG.MAP_TILES_WARM,
    attribution: BUILD_CONFIG.MAP_ATTRIBUTION,
    className: "map-tiles-dimmed",
  },
  dark: { address: BUILD_CONFIG.MAP_TILES_DARK, attribution: BUILD_CONFIG.MAP_ATTRIBUTION },
  satellite: {
    address: BUILD_CONFIG.MAP_TILES_SATELLITE,
    attribution: BUILD_CONFIG.MAP_IMAGERY_ATTRIBUTION,
  },
}
