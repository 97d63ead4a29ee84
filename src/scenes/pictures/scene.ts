import type { NoiseFunction2D, NoiseFunction3D } from "simplex-noise"
import type { Pen } from "@/scenes/pen"

export type Noise2D = NoiseFunction2D
export type Noise3D = NoiseFunction3D

export interface ScenePointer {
  x: number
  y: number
  clicking: boolean
}

/** Where the pointer is while it isn't over the picture. */
export const AWAY = -9999

export const isOver = (pointer: ScenePointer) => pointer.x > -9000

/**
 * One animated picture. The frame is cleared, clipped and scaled to CSS pixels before `draw`, which
 * may move the elements of the state.
 */
export interface TabScene<State = unknown> {
  build(width: number, height: number, seed: number, noise2D: Noise2D): State
  draw(
    pen: Pen,
    state: State,
    t: number,
    width: number,
    height: number,
    noise3D: Noise3D,
    pointer: ScenePointer,
  ): void
}

/** Seconds since the scene's last frame: none at the first, and never a leap after a stalled one. */
export function passedSince(state: { previous?: number }, t: number): number {
  const passed = state.previous === undefined ? 0 : Math.max(0, t - state.previous)
  state.previous = t
  return Math.min(0.05, passed)
}
