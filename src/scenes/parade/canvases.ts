import type { Pen } from "@/scenes/pen"
import type { ParadeLayer } from "./model/entity"
import type { Stage } from "./model/motion"

const SKY_HEIGHT = 200
const GROUND_LINE = 3

interface Layer {
  pen: Pen
  /** Where a figure is drawn before it is laid down. */
  sheet: Pen
  stage: Stage
}

/** Both layers share one horizontal measure: CSS pixels from the bar's left edge. */
export class ParadeCanvasManager {
  private readonly ratio = window.devicePixelRatio || 1
  private readonly layers: Record<ParadeLayer, Layer>
  private height = 0

  constructor(ground: HTMLCanvasElement, sky: HTMLCanvasElement) {
    this.layers = { ground: layerOf(ground, "ground"), sky: layerOf(sky, "sky") }
  }

  /** The ground is seen only in the middle of the bar. */
  resize(width: number, height: number, stageWidthPercent: number): void {
    const margin = (width * (100 - stageWidthPercent)) / 200
    this.height = height
    this.fit("ground", { left: margin, right: width - margin }, height)
    this.fit("sky", { left: 0, right: width }, SKY_HEIGHT)
  }

  private fit(name: ParadeLayer, stage: Stage, height: number) {
    const layer = this.layers[name]
    layer.stage = stage
    for (const pen of [layer.pen, layer.sheet]) {
      pen.canvas.width = Math.round((stage.right - stage.left) * this.ratio)
      pen.canvas.height = Math.round(height * this.ratio)
      pen.setTransform(this.ratio, 0, 0, this.ratio, -stage.left * this.ratio, 0)
    }
  }

  getStage(name: ParadeLayer): Stage {
    return this.layers[name].stage
  }

  getContext(name: ParadeLayer): Pen {
    return this.layers[name].pen
  }

  getGroundY(): number {
    return this.height - GROUND_LINE
  }

  clear(): void {
    for (const { pen } of Object.values(this.layers)) wipe(pen)
  }

  /** Draws something solid first, so that no limb shows through another, and lays it down as one. */
  drawSeeThrough(name: ParadeLayer, alpha: number, draw: (pen: Pen) => void): void {
    const { pen, sheet } = this.layers[name]
    wipe(sheet)
    draw(sheet)
    pen.save()
    pen.setTransform(1, 0, 0, 1, 0, 0)
    pen.globalAlpha = alpha
    pen.drawImage(sheet.canvas, 0, 0)
    pen.restore()
  }
}

function layerOf(canvas: HTMLCanvasElement, name: ParadeLayer): Layer {
  const pen = canvas.getContext("2d")
  const sheet = document.createElement("canvas").getContext("2d")
  if (!pen || !sheet) {
    throw new Error(`silhouette-parade: failed to get 2D context for ${name} canvas`)
  }
  return { pen, sheet, stage: { left: 0, right: 0 } }
}

function wipe(pen: Pen) {
  pen.save()
  pen.setTransform(1, 0, 0, 1, 0, 0)
  pen.clearRect(0, 0, pen.canvas.width, pen.canvas.height)
  pen.restore()
}
