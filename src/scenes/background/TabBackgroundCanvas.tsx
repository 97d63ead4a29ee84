import { useState } from "react"
import { AWAY, type ScenePointer } from "@/scenes/pictures"
import { getBackgroundNow } from "./getBackgroundNow"
import { buildBackgroundContext } from "./model/context"
import { createBackgroundPainter } from "./painter"
import { useSceneRotation, useThemeRotation } from "./rotation"
import { useCanvasFrameLoop } from "./useCanvasFrameLoop"
import { useCanvasPointer } from "./useCanvasPointer"
import { useTiltParallax } from "./useTiltParallax"

const HOUR = 3_600_000
const FADE_MS = 2500
const BASE_OPACITY = 0.5

export interface TabBackgroundCanvasProps {
  tab: string
  /** Pictures that change with the time of day, instead of the tab's own. */
  cosmic?: boolean
  cosmicKeys?: string[]
  cosmicIntervalMs?: number
}

export function TabBackgroundCanvas(props: TabBackgroundCanvasProps) {
  const { tab, cosmic = false, cosmicIntervalMs = 2 * HOUR } = props
  const [pointer] = useState<ScenePointer>(() => ({ x: AWAY, y: AWAY, clicking: false }))
  const [paint] = useState(() => createBackgroundPainter(pointer))
  const [context] = useState(() => buildBackgroundContext(getBackgroundNow()))
  const tilt = useTiltParallax(cosmic)
  const themeName = useThemeRotation(context.themeNames, HOUR, cosmic)
  const { activeKey, tick, opacity } = useSceneRotation({
    enabled: cosmic,
    keys: props.cosmicKeys ?? context.poolKeys,
    intervalMs: cosmicIntervalMs,
    baseOpacity: BASE_OPACITY,
    fadeMs: FADE_MS,
  })

  const shown = cosmic
    ? { key: activeKey, seedText: `${activeKey}#${tick}`, cosmic: { themeName, context, tilt } }
    : { key: tab, seedText: tab }
  const canvasRef = useCanvasFrameLoop(
    (pen, t, width, height) => paint(pen, t, width, height, shown),
    { frameSkip: cosmic ? 3 : 1, maxDpr: 1.5 },
  )
  useCanvasPointer(canvasRef, pointer)

  return (
    // biome-ignore lint/a11y/noAriaHiddenOnFocusable: a canvas without a tabIndex takes no focus.
    <canvas
      ref={canvasRef}
      id="tab-background-canvas"
      data-testid="tab-background-canvas"
      aria-hidden="true"
      className="pointer-events-none absolute inset-0 z-0"
      style={{
        opacity,
        transition: cosmic ? `opacity ${FADE_MS}ms ease-in-out` : undefined,
      }}
    />
  )
}
