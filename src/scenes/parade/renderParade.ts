import { at, disc, type Pen } from "@/scenes/pen"
import type { ParadeCanvasManager } from "./canvases"
import { drawEntity, type ParadeEngine } from "./engine"
import { drawHeart } from "./figures/emotes"
import type { SeasonalTheme, ThemeParticle } from "./model/seasons"

export function renderParade(
  canvases: ParadeCanvasManager,
  { entities, particles, theme }: ParadeEngine,
  color: string,
): void {
  canvases.clear()
  if (theme.particles) {
    drawParticles(canvases.getContext("sky"), particles, theme.particles, color)
  }
  for (const entity of entities) {
    canvases.drawSeeThrough(entity.layer, entity.colors.alpha, (pen) =>
      drawEntity(pen, entity, canvases.getGroundY()),
    )
  }
}

function drawParticles(
  pen: Pen,
  particles: ThemeParticle[],
  { type, opacity }: NonNullable<SeasonalTheme["particles"]>,
  color: string,
) {
  pen.save()
  pen.globalAlpha = opacity
  pen.fillStyle = color
  for (const { x, y, size, rotation } of particles) {
    if (type === "hearts") at(pen, x, y, rotation, () => drawHeart(pen, 0, 0, 0.8 * size))
    else disc(pen, x, y, size)
  }
  pen.restore()
}
