/*
 * Grows ten stems from the bottom edge, with leaves that sprout as the stem passes them. Heights
 * and leaf growth live in the stem objects and never shrink, so the full-grown picture keeps
 * swaying until the painter is run anew. A thin wash per frame, rather than a clear, leaves
 * earlier strokes behind as fading trails.
 */
import {
  between,
  type ExtensionPreviewPainter,
  everyFrame,
  fillDot,
  listOf,
  TAU,
} from "./animation"

/** Growing stems that sway and leave fading trails. */
export const paintPlantSimulatorPreview: ExtensionPreviewPainter = (context, width, height) => {
  const stems = listOf(10, () => ({
    x: between(0.05 * width, 0.95 * width),
    height: 0,
    full: between(0.3 * height, 0.85 * height),
    speed: between(0.15, 0.5),
    phase: between(0, TAU),
    leaves: listOf(Math.floor(between(3, 7)), () => ({
      at: between(0.2, 0.85),
      side: Math.random() < 0.5 ? 1 : -1,
      length: between(10, 28),
      angle: between(0.3, 1.2),
      growth: 0,
    })),
  }))

  return everyFrame((frame) => {
    context.fillStyle = "rgba(202,198,206,0.04)"
    context.fillRect(0, 0, width, height)
    for (const stem of stems) {
      stem.height = Math.min(stem.full, stem.height + stem.speed)
      const grown = stem.height / stem.full
      // Up to 3 pixels either way; the curve starts at stem.x unshifted, so the foot stays put
      // while the tip takes the whole sway.
      const sway = Math.sin(frame * 0.008 + stem.phase) * 3
      context.beginPath()
      context.moveTo(stem.x, height)
      context.quadraticCurveTo(
        stem.x + 0.5 * sway,
        height - 0.5 * stem.height,
        stem.x + sway,
        height - stem.height,
      )
      context.strokeStyle = `rgba(16,185,129,${(0.19 + 0.13 * grown).toFixed(3)})`
      context.lineWidth = 1.5 + (2 * stem.full) / height
      context.stroke()

      for (const leaf of stem.leaves) {
        // A leaf starts once the stem has passed its share of the height, then needs 125 frames to
        // reach 1.
        if (grown > leaf.at) leaf.growth = Math.min(1, leaf.growth + 0.008)
        // Unsprouted leaves have no length to draw.
        if (leaf.growth === 0) continue
        const x = stem.x + sway * (1 - leaf.at)
        // Canvas y runs downwards, so heights are subtracted from the bottom edge.
        const y = height - stem.height * leaf.at
        const length = leaf.length * leaf.growth
        const angle = leaf.angle * leaf.side + Math.sin(frame * 0.006 + 5 * leaf.at) * 0.08
        const across = Math.cos(angle) * length
        const up = Math.sin(angle) * length
        context.beginPath()
        context.moveTo(x, y)
        context.quadraticCurveTo(x + across * 0.6, y - up * 0.8, x + across, y - up * 0.3)
        context.strokeStyle = `rgba(16,185,129,${(0.13 + 0.16 * leaf.growth).toFixed(3)})`
        context.lineWidth = 1.2
        context.stroke()
      }
    }
    for (let speck = 0; speck < 2; speck++) {
      fillDot(context, between(0, width), between(0, 0.4 * height), 0.8, "rgba(28,26,30,0.03)")
    }
  })
}
