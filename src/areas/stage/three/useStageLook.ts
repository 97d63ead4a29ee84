/*
 * Derives the stage's look from the stored preferences, replacing a missing or unknown style or
 * colour with its default.
 */
import { useMemo } from "react"
import {
  DEFAULT_OVERVIEW_HOLOGRAM_COLOR,
  DEFAULT_OVERVIEW_ROOM_STYLE,
  isOverviewHologramColor,
  isOverviewRoomStyle,
  OVERVIEW_HOLOGRAM_COLORS,
} from "@/areas/roomLook"
import { usePreferencesStore } from "@/core/preferences"
import type { StageLook } from "./stageLook"

export function useStageLook(): StageLook {
  const chosenStyle = usePreferencesStore((state) => state.preferences?.overview_room_style)
  const chosenColor = usePreferencesStore((state) => state.preferences?.overview_hologram_color)
  // The memo keeps the same object until a preference changes, because `StageSceneView` rebuilds
  // the whole room for a new `look` object.
  return useMemo(() => {
    const id = isOverviewHologramColor(chosenColor) ? chosenColor : DEFAULT_OVERVIEW_HOLOGRAM_COLOR
    const { main, glow } =
      OVERVIEW_HOLOGRAM_COLORS.find((color) => color.id === id) ?? OVERVIEW_HOLOGRAM_COLORS[0]
    const style = isOverviewRoomStyle(chosenStyle) ? chosenStyle : DEFAULT_OVERVIEW_ROOM_STYLE
    return { style, main, glow }
  }, [chosenStyle, chosenColor])
}
