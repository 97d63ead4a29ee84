import { createOrbAudioReader } from "./audioReader"
import { OrbMotion, type OrbState } from "./model/motion"
import { buildSphere } from "./model/sphere"
import { paintOrbFrame } from "./paint"

const MAX_PIXEL_RATIO = 1.75
const BLUR_SCALE = 1 / 6
const SETTLING_FRAMES = 120
const FADING_FRAMES = 12

/** A sphere of glowing points that listens, thinks and speaks with the call. */
export class VoiceOrb {
  private readonly motion = new OrbMotion()
  private readonly read = createOrbAudioReader()
  private readonly sphere = buildSphere()
  private readonly order = [...this.sphere.nodes]
  private readonly context: CanvasRenderingContext2D
  private readonly blur: CanvasRenderingContext2D
  private state: OrbState = "idle"
  private width = 0
  private height = 0

  constructor(context: CanvasRenderingContext2D, blur: CanvasRenderingContext2D) {
    this.context = context
    this.blur = blur
    this.resize()
  }

  resize() {
    const { canvas } = this.context
    this.width = canvas.clientWidth
    this.height = canvas.clientHeight
    const ratio = Math.min(window.devicePixelRatio || 1, MAX_PIXEL_RATIO)
    for (const [layer, scale] of [
      [this.context, ratio],
      [this.blur, BLUR_SCALE],
    ] as const) {
      layer.canvas.width = Math.round(this.width * scale)
      layer.canvas.height = Math.round(this.height * scale)
      layer.setTransform(scale, 0, 0, scale, 0, 0)
    }
  }

  setState(state: OrbState) {
    this.state = state
    this.motion.setState(state)
  }

  /** Paints the next frame, so many seconds after the last one. */
  step(seconds: number, analyser: AnalyserNode | null) {
    const isLive = this.state === "listening" || this.state === "speaking"
    const reading = isLive ? this.read(analyser, this.state === "speaking") : null
    this.motion.advance(seconds, reading)
    this.paint()
  }

  /** For who wants no motion: the state's look, as it is after a while. */
  standStill() {
    for (let frame = 0; frame < SETTLING_FRAMES; frame++) this.motion.advance(1 / 60, null)
    for (let frame = 0; frame < FADING_FRAMES; frame++) this.paint()
  }

  private paint() {
    const { motion, order, width, height } = this
    if (width === 0 || height === 0) return
    motion.project(order, width, height)
    order.sort((one, other) => one.z - other.z)
    const { links } = this.sphere
    const { context, blur } = this
    paintOrbFrame(context, { nodes: order, links, width, height, blur, ...motion.look })
  }
}
