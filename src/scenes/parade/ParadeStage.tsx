/*
 * Opens a parade on two canvases, one for the ground in the middle of the bar and one for the sky
 * across its full width. A resize observer measures the bar, sizes the canvases and starts an
 * engine with its drawing loop; a new size or a changed dependency stops that loop and starts over
 * with a fresh engine. The loop advances the engine and then renders it. Context alone is handed
 * to the running engine, so that the figures stay.
 */
import { useEffect, useEffectEvent, useRef } from "react"
import { keepDrawing } from "@/scenes/decoration"
import { ParadeCanvasManager } from "./canvases"
import { type AttentionController, ParadeEngine } from "./engine"
import { type AdImpression, type AdProvider, RotatingAdProvider } from "./model/ads"
import { PARADE_PALETTE } from "./model/colors"
import type { ParadeContext } from "./model/contexts"
import type { ParadeEntity } from "./model/entity"
import { SPAWN_DEFAULTS } from "./model/spawner"
import { renderParade } from "./renderParade"

export interface ParadeStageProps {
  /** Seconds between two figures. */
  spawnInterval?: [least: number, most: number]
  maxEntities?: number
  initialDelay?: number
  /** How much of the bar the figures on the ground have, in its middle. */
  stageWidthPercent?: number
  silhouetteColor?: string
  backgroundColor?: string
  context?: ParadeContext
  adProvider?: AdProvider
  onSpawn?: (entity: ParadeEntity) => void
  onAdImpression?: (impression: AdImpression) => void
  attentionController?: AttentionController
}

/** How often the next figure is looked for; the engine takes steps of up to 100 ms. */
const EMPTY_STEP_MS = 80
const EDGES = "linear-gradient(to right, transparent, black 10%, black 90%, transparent)"

export function ParadeStage(props: ParadeStageProps) {
  const { stageWidthPercent = 60, context } = props
  const box = useRef<HTMLDivElement>(null)
  const ground = useRef<HTMLCanvasElement>(null)
  const sky = useRef<HTMLCanvasElement>(null)
  const engine = useRef<ParadeEngine>(null)
  // Taken apart into numbers because the effect compares its dependencies by identity: a range
  // written inline is a new array at each render and would reopen the stage.
  const [least, most] = props.spawnInterval ?? SPAWN_DEFAULTS.intervalRange

  // Reads the props of the latest render when a stage opens, without making them dependencies. A
  // callback or `adProvider` replaced later therefore reaches the engine only at the next opening.
  const open = useEffectEvent((canvases: ParadeCanvasManager) => {
    const { silhouetteColor, backgroundColor } = props
    const palette = {
      ...PARADE_PALETTE,
      ...(silhouetteColor && { primary: silhouetteColor }),
      ...(backgroundColor && { background: backgroundColor }),
    }
    engine.current = new ParadeEngine({
      ...props,
      stageOf: (layer) => canvases.getStage(layer),
      spawn: {
        intervalRange: [least, most],
        maxEntities: props.maxEntities ?? SPAWN_DEFAULTS.maxEntities,
        initialDelay: props.initialDelay ?? SPAWN_DEFAULTS.initialDelay,
      },
      palette,
      adProvider: props.adProvider ?? new RotatingAdProvider(),
    })
    return runParade(engine.current, canvases, palette.primary)
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: what opens the stage anew, with nobody on it.
  useEffect(() => {
    const bar = box.current
    if (!bar || !ground.current || !sky.current) return
    const canvases = new ParadeCanvasManager(ground.current, sky.current)
    let stop = () => {}
    // The observer also reports once when it begins to observe, and that first call opens the
    // stage.
    const measure = () => {
      stop()
      stop = () => {}
      // A bar without width, such as a hidden one, stays stopped until the observer reports a size
      // again.
      if (bar.offsetWidth === 0) return
      // Must come before `open`, since the engine reads the sky's width in its constructor to lay
      // out the particles.
      canvases.resize(bar.offsetWidth, bar.offsetHeight, stageWidthPercent)
      stop = open(canvases)
    }
    const observer = new ResizeObserver(measure)
    observer.observe(bar)
    return () => {
      observer.disconnect()
      stop()
    }
  }, [
    least,
    most,
    props.maxEntities,
    props.initialDelay,
    props.silhouetteColor,
    props.backgroundColor,
    stageWidthPercent,
  ])

  // Before the first measurement there is no engine and this does nothing; `open` then passes the
  // context along with the other props.
  useEffect(() => engine.current?.setContext(context), [context])

  return (
    <div ref={box} aria-hidden="true" className="relative size-full">
      <div
        className="absolute inset-y-0 overflow-hidden"
        style={{
          left: `${(100 - stageWidthPercent) / 2}%`,
          width: `${stageWidthPercent}%`,
          maskImage: EDGES,
        }}
      >
        <canvas ref={ground} className="block size-full" />
      </div>
      <div className="pointer-events-none absolute top-0 left-0 z-50 h-[200px] w-full">
        <canvas ref={sky} className="block size-full" />
      </div>
    </div>
  )
}

function runParade(engine: ParadeEngine, canvases: ParadeCanvasManager, color: string) {
  let previous: number | undefined
  let isBlank = false
  const drawing = keepDrawing((now) => {
    // Frame times are in ms and the engine counts seconds. The first frame has no predecessor and
    // gives a step of 0.
    engine.update((now - (previous ?? now)) / 1000)
    previous = now
    // Most of the time nobody is on the stage, and an empty one needs no drawing.
    const isEmpty = engine.entities.length === 0 && engine.particles.length === 0
    // The first empty frame is still rendered, so that the last figure does not stay on the
    // canvas; the empty ones after it are skipped.
    if (!isEmpty || !isBlank) renderParade(canvases, engine, color)
    isBlank = isEmpty
    return isBlank ? EMPTY_STEP_MS : 0
  })
  drawing.drawNow()
  return drawing.stop
}
