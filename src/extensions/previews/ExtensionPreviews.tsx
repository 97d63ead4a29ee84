/*
 * Draws an animated canvas preview for an extension, choosing the painter by slug. Card and hero
 * share one canvas component and differ only in the classes laid over it; the painters aren't told
 * which of the two they draw for.
 */
import { useRef } from "react"
import { cn } from "@/core/ui"
import type { ExtensionPreviewPainter } from "./painters/animation"
import { paintCropPreview } from "./painters/crop"
import { paintLogicEnginePreview } from "./painters/logicEngine"
import { paintPlantSimulatorPreview } from "./painters/plantSimulator"
import { paintRoom3dPreview } from "./painters/room3d"
import { useCanvasAnimation } from "./useCanvasAnimation"

const EXTENSION_PREVIEW_PAINTERS = new Map<string, ExtensionPreviewPainter>([
  ["plant_simulator", paintPlantSimulatorPreview],
  ["room_3d", paintRoom3dPreview],
  ["logic_engine", paintLogicEnginePreview],
  ["ombricrop", paintCropPreview],
])

function PreviewCanvas({ slug, className }: { slug: string; className?: string }) {
  const canvas = useRef<HTMLCanvasElement>(null)
  // A slug without a painter gets the plant simulator's animation instead of an empty canvas.
  useCanvasAnimation(canvas, EXTENSION_PREVIEW_PAINTERS.get(slug) ?? paintPlantSimulatorPreview)
  return (
    // biome-ignore lint/a11y/noAriaHiddenOnFocusable: a canvas without a tabIndex takes no focus.
    <canvas
      ref={canvas}
      aria-hidden="true"
      className={cn("absolute inset-0 size-full", className)}
    />
  )
}

// The painters draw on a light ground: inverted, with the hue turned back, it is a dark one.

export function ExtensionCardPreview({ slug }: { slug: string }) {
  // Inverted in the dark theme only, whereas the hero is inverted in both.
  return <PreviewCanvas slug={slug} className="dark:hue-rotate-180 dark:invert" />
}

export function ExtensionHeroPreview({ slug, active }: { slug: string; active: boolean }) {
  // active only fades the canvas; it stays mounted, and the animation isn't told.
  return (
    <PreviewCanvas
      slug={slug}
      className={cn(
        "hue-rotate-180 invert transition-opacity duration-700",
        !active && "opacity-0",
      )}
    />
  )
}
