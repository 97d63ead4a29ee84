/*
 * Moves figures that have a home and a current place, according to their mode: away from the
 * pointer, after it, or not at all. Callers read the current place when drawing. The steps are
 * counted in frames rather than seconds, so a figure moves faster at a higher frame rate.
 */
import { isOver, type ScenePointer } from "../scene"

/** An element that shies away from the pointer or comes after it. */
export interface SceneFigure {
  baseX: number
  baseY: number
  currentX: number
  currentY: number
  interactionMode: "escape" | "follow" | "none"
  followUntil: number
  /** Where the pointer was last seen: a finger that has left the screen has no place. */
  calledTo: { x: number; y: number }
}

export function figureAt(
  x: number,
  y: number,
  interactionMode: SceneFigure["interactionMode"],
): SceneFigure {
  return {
    baseX: x,
    baseY: y,
    currentX: x,
    currentY: y,
    interactionMode,
    followUntil: 0,
    calledTo: { x, y },
  }
}

/** Once for each drawn frame. */
export function moveFigure(figure: SceneFigure, pointer: ScenePointer, t: number): void {
  if (figure.interactionMode === "escape") shyAway(figure, pointer)
  else if (figure.interactionMode === "follow") comeAfter(figure, pointer, t)
}

function shyAway(figure: SceneFigure, pointer: ScenePointer) {
  const dx = figure.currentX - pointer.x
  const dy = figure.currentY - pointer.y
  const distance = Math.hypot(dx, dy)
  // At almost no distance there is no usable direction, and dividing by 0 would give NaN. A
  // pointer that is away is far beyond 80, so it also sends the figure home.
  if (distance <= 0.1 || distance >= 80) {
    approach(figure, figure.baseX, figure.baseY, 0.03)
    return
  }
  // The push is 5 pixels next to the pointer and fades to 0 at 80: at 40 it is 2.5.
  const push = ((80 - distance) / 80) * 5
  const awayX = figure.currentX + (dx / distance) * push - figure.baseX
  const awayY = figure.currentY + (dy / distance) * push - figure.baseY
  // Keeps the figure within 150 pixels of its home. An offset of 0 gives Infinity here, which the
  // minimum turns into 1.
  const held = Math.min(1, 150 / Math.hypot(awayX, awayY))
  figure.currentX = figure.baseX + awayX * held
  figure.currentY = figure.baseY + awayY * held
}

function comeAfter(figure: SceneFigure, pointer: ScenePointer, t: number) {
  const distance = Math.hypot(figure.currentX - pointer.x, figure.currentY - pointer.y)
  // Holding the pointer down nearby keeps renewing the five seconds.
  if (pointer.clicking && distance <= 200) figure.followUntil = t + 5
  if (t >= figure.followUntil) {
    approach(figure, figure.baseX, figure.baseY, 0.05)
    return
  }
  if (isOver(pointer)) figure.calledTo = { x: pointer.x, y: pointer.y }
  approach(figure, figure.calledTo.x, figure.calledTo.y, 0.08)
}

function approach(figure: SceneFigure, x: number, y: number, share: number) {
  // Covers a share of what is left, so it slows near the goal: with 0.08, a gap of 100 becomes 92,
  // then 84.64.
  figure.currentX += (x - figure.currentX) * share
  figure.currentY += (y - figure.currentY) * share
}
