/*
 * Draws three turning gears, three sliders and a switch, between clouds and two swaying leaves.
 * `build` sets the positions, the sliders' thumbs and the switch's first state; `draw` derives
 * nearly all movement from `t`. The switch is the exception: `drawToggle` keeps its own count in
 * the state, so it depends on how often it is called. Each gear's figure is moved before
 * `drawGear` reads its position.
 */
import { at, box, circle, ink, line, type Pen } from "@/scenes/pen"
import {
  buildClouds,
  type Cloud,
  drawClouds,
  drawSwayingLeaves,
  figureAt,
  type Leaf,
  makeLeaf,
  moveFigure,
  type SceneFigure,
} from "../elements"
import { createSceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise3D, TabScene } from "../scene"

interface Gear {
  figure: SceneFigure
  teeth: number
  radius: number
  direction: 1 | -1
}

interface Settings {
  clouds: Cloud[]
  gears: Gear[]
  thumbs: number[]
  /**
   * Changed by `drawToggle` while it draws, not by `build` or an event.
   */
  toggle: { isOn: boolean; timer: number }
  leaves: Leaf[]
}

/** Gears that keep pace, and a switch that somebody flips now and then. */
export const settings: TabScene<Settings> = {
  build(width, height, seed, noise2D) {
    const random = createSceneRandom(seed)
    // Twelve teeth mark the large gear: it alone gets "escape" and turns against the two others.
    const gear = (x: number, y: number, teeth: number, radius: number): Gear => ({
      figure: figureAt(x, y, teeth === 12 ? "escape" : "none"),
      teeth,
      radius,
      direction: teeth === 12 ? 1 : -1,
    })
    return {
      clouds: buildClouds(width, height, 3, seed),
      gears: [
        gear(width - 100, height - 90, 12, 45),
        gear(width - 48, height - 55, 8, 30),
        gear(width - 60, height - 130, 6, 22),
      ],
      thumbs: Array.from({ length: 3 }, () => 0.3 + 0.4 * random()),
      toggle: { isOn: false, timer: 0 },
      leaves: [
        makeLeaf("simple", 40, height - 80, 50, 0.08, noise2D),
        makeLeaf("simple", width - 40, 200, 35, -0.12, noise2D),
      ],
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    for (const gear of state.gears) {
      moveFigure(gear.figure, pointer, t)
      drawGear(pen, gear, t)
    }
    state.thumbs.forEach((thumb, k) => {
      drawSlider(pen, 180 + 70 * k, thumb, t, noise3D)
    })
    drawToggle(pen, state.toggle, height - 170)
    drawSwayingLeaves(pen, state.leaves, t, noise3D, { sway: 7, tilt: true })
  },
}

function drawGear(pen: Pen, { figure, teeth, radius, direction }: Gear, t: number) {
  // Fewer teeth turn faster, so equally many teeth pass in the same time: 12 teeth at 0.03, 8 at
  // 0.045 and 6 at 0.06 all give 0.36.
  const turn = direction * t * 0.03 * (12 / teeth)
  at(pen, figure.currentX, figure.currentY, turn, () => {
    ink(pen, scenePalette.primaryStroke(0.35), 1.8)
    // Only lays the path; the stroke below draws it.
    traceTeeth(pen, teeth, radius)
    pen.stroke()
    ink(pen, scenePalette.primaryStroke(0.25), 1.2)
    circle(pen, 0, 0, 0.25 * radius)
    for (let k = 0; k < 4; k++) {
      const angle = (k * Math.PI) / 2
      circle(pen, 0.15 * radius * Math.cos(angle), 0.15 * radius * Math.sin(angle), 2)
    }
    for (let k = 0; k < teeth; k++) {
      const angle = (k * 2 * Math.PI) / teeth
      // `teeth * angle` is a whole number of turns, so all dots of one gear brighten together. The
      // large gear follows sin(0.86 t), the small ones sin(0.14 t).
      const glint = Math.abs(Math.sin(teeth * (angle + turn) + 0.5 * t))
      ink(pen, scenePalette.secondaryStroke(0.05 + 0.2 * glint), 1)
      circle(pen, 0.95 * radius * Math.cos(angle), 0.95 * radius * Math.sin(angle), 2)
    }
    ink(pen, scenePalette.primaryStroke(0.2), 0.8)
    // The petals reach 0.18 of the radius and so stay within the hub's circle of 0.25.
    for (let k = 0; k < 5; k++) drawPetal(pen, (k * 2 * Math.PI) / 5, 0.18 * radius)
  })
}

/**
 * Lays the outline as one closed path round the origin, where 1 is the gear's radius and 0.7 the
 * bottom between two teeth.
 */
function traceTeeth(pen: Pen, teeth: number, radius: number) {
  const step = (2 * Math.PI) / teeth
  const point = (angle: number, reach: number) =>
    [reach * radius * Math.cos(angle), reach * radius * Math.sin(angle)] as const
  pen.beginPath()
  for (let k = 0; k < teeth; k++) {
    const middle = k * step
    // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
    pen.lineTo(...point(middle - 0.32 * step, 0.7))
    pen.lineTo(...point(middle - 0.2 * step, 1))
    pen.quadraticCurveTo(...point(middle, 1.05), ...point(middle + 0.2 * step, 1))
    pen.lineTo(...point(middle + 0.32 * step, 0.7))
    // The gap ends at 0.68 of a step, exactly where the next tooth begins, as 1 - 0.32 = 0.68.
    // Changing one of these shares means changing the other.
    pen.quadraticCurveTo(...point(middle + 0.5 * step, 0.7), ...point(middle + 0.68 * step, 0.7))
  }
  pen.closePath()
}

function drawPetal(pen: Pen, angle: number, reach: number) {
  const side = (turn: number, share: number) =>
    [share * reach * Math.cos(angle + turn), share * reach * Math.sin(angle + turn)] as const
  pen.beginPath()
  pen.moveTo(0, 0)
  // One curve to the tip and one back, with control points half a radian to either side.
  pen.quadraticCurveTo(...side(-0.5, 0.7), ...side(0, 1))
  pen.quadraticCurveTo(...side(0.5, 0.7), 0, 0)
  pen.stroke()
}

function drawSlider(pen: Pen, y: number, thumb: number, t: number, noise3D: Noise3D) {
  const [x, length] = [30, 80]
  ink(pen, scenePalette.primaryStroke(0.25), 1.5)
  line(pen, x, y, x + length, y)
  ink(pen, scenePalette.primaryStroke(0.35), 1.8)
  // Thumbs start between 0.3 and 0.7 of the track. With noise from -1 to 1 they move by at most
  // 0.1 and never reach its ends.
  circle(pen, x + length * (thumb + 0.1 * noise3D(y, 0, 0.02 * t)), y, 5)
  ink(pen, scenePalette.primaryStroke(0.15), 0.8)
  line(pen, x, y - 20, x + 25, y - 20)
  line(pen, x, y - 14, x + 35, y - 14)
}

function drawToggle(pen: Pen, toggle: Settings["toggle"], y: number) {
  // Counts calls, not time: the switch flips after about 938 frames, some 15.6 s at 60 frames a
  // second. A second call per frame would double the pace.
  toggle.timer += 0.016
  if (toggle.timer > 15) {
    toggle.isOn = !toggle.isOn
    toggle.timer = 0
  }
  const x = 50
  ink(pen, scenePalette.primaryStroke(0.3), 1.5)
  box(pen, x, y, 36, 18, 9)
  // Either way the knob's centre is 14 from the nearer end of the 36 wide box.
  circle(pen, x + (toggle.isOn ? 22 : 14), y + 9, 6)
}
