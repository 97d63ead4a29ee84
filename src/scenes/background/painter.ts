import { createNoise2D, createNoise3D } from "simplex-noise"
import type { Pen } from "@/scenes/pen"
import {
  buildSnowflakes,
  colorThemeOf,
  drawSnowflakes,
  drawTapEffects,
  getActiveTheme,
  isOver,
  makeTapEffect,
  type ScenePointer,
  SNOW_WHITE,
  type Snowflake,
  sceneOf,
  sceneSeedHash,
  setActiveTheme,
  stepSnowflakes,
  stepTapEffects,
  type TapEffect,
} from "@/scenes/pictures"
import type { BackgroundContext } from "./model/context"

// Screens have their titles here.
const TOP_BAND = 80
const FADE = 28
const PARALLAX = 16
const MAX_EFFECTS = 12
const MAX_STEP = 0.05

export interface ShownScene {
  key: string
  /** The same text gives the same layout. */
  seedText: string
  /** Only the phone app's changing pictures have these. */
  cosmic?: { themeName: string; context: BackgroundContext; tilt: { x: number; y: number } }
}

/** Paints one mount of the background, frame by frame. */
export function createBackgroundPainter(pointer: ScenePointer) {
  const noise2D = createNoise2D()
  const noise3D = createNoise3D()
  let built: { id: string; state: unknown } | undefined
  let previous: number | undefined
  let wasPressed = false
  let effects: TapEffect[] = []
  let snow: { flakes: Snowflake[]; width: number } | undefined

  return (pen: Pen, t: number, width: number, height: number, shown: ShownScene): void => {
    const { key, seedText, cosmic } = shown
    const dt = previous === undefined ? 0 : Math.min(MAX_STEP, Math.max(0, t - previous))
    previous = t
    setActiveTheme(colorThemeOf(cosmic?.themeName))

    const scene = sceneOf(key)
    const id = `${key} ${seedText} ${width}x${height}`
    if (built?.id !== id) {
      built = { id, state: scene.build(width, height, sceneSeedHash(seedText), noise2D) }
    }

    pen.save()
    pen.beginPath()
    pen.rect(0, TOP_BAND, width, height - TOP_BAND)
    pen.clip()
    pen.save()
    if (cosmic) pen.translate(PARALLAX * cosmic.tilt.x, PARALLAX * cosmic.tilt.y)
    pen.lineCap = "round"
    pen.lineJoin = "round"
    scene.draw(pen, built.state, t, width, height, noise3D, pointer)
    if (cosmic) {
      if (cosmic.context.overlays.includes("snow")) drawSnow(pen, t, dt, width, height)
      drawTaps(pen, dt, cosmic.context)
    }
    pen.restore()
    fadeIn(pen, width)
    pen.restore()
  }

  function drawSnow(pen: Pen, t: number, dt: number, width: number, height: number) {
    // A turned phone would show the old flakes in a heap at one side.
    if (snow?.width !== width) {
      snow = { flakes: buildSnowflakes(width, height, Math.random, 70), width }
    }
    stepSnowflakes(snow.flakes, dt, t, width, height)
    drawSnowflakes(pen, snow.flakes, SNOW_WHITE)
  }

  function drawTaps(pen: Pen, dt: number, context: BackgroundContext) {
    if (pointer.clicking && !wasPressed && isOver(pointer)) {
      effects = [...effects, makeTapEffect(pointer.x, pointer.y, effectFor(context))]
      effects = effects.slice(-MAX_EFFECTS)
    }
    wasPressed = pointer.clicking
    effects = stepTapEffects(effects, dt)
    drawTapEffects(pen, effects, getActiveTheme().secondary)
  }
}

/** A cloud or a glow that reaches into the empty band isn't cut off there. */
function fadeIn(pen: Pen, width: number) {
  const veil = pen.createLinearGradient(0, TOP_BAND, 0, TOP_BAND + FADE)
  veil.addColorStop(0, "black")
  veil.addColorStop(1, "transparent")
  pen.globalCompositeOperation = "destination-out"
  pen.fillStyle = veil
  pen.fillRect(0, TOP_BAND, width, FADE)
}

function effectFor({ holiday, band }: BackgroundContext): TapEffect["type"] {
  if (holiday) return "firework"
  return band === "night" ? "shooting-star" : "ripple"
}
