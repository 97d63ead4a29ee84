/*
 * Builds and animates a greenhouse with vapour, three small floating charts, four leaves and forty
 * rising motes. The build step fixes shapes and noise offsets, and each draw call paints them in
 * order, with motes and vapour last and so on top. Most movement comes from t, but the leaves and
 * motes keep their own state: leaf positions are copied from their figures on every call, and
 * motes climb by a fixed amount per call. Greenhouse and vapour share the house's centre and size,
 * so changes to those affect both.
 */
import { at, curve, disc, ink, line, type Pen, type Point, polyline } from "@/scenes/pen"
import {
  type BirdFlock,
  buildBirdFlock,
  buildClouds,
  type Cloud,
  drawBirdFlock,
  drawClouds,
  drawLeaf,
  figureAt,
  type Leaf,
  leafSway,
  makeLeaf,
  moveFigure,
  placeLeaves,
  type SceneFigure,
} from "../elements"
import { createSceneRandom } from "../model/random"
import { scenePalette } from "../palette"
import type { Noise2D, Noise3D, TabScene } from "../scene"

const HOUSE = { width: 250, height: 170, top: 100 }
const ROOF = 0.38 * HOUSE.height
const WALL = 0.52 * HOUSE.height

interface Overview {
  clouds: Cloud[]
  flock: BirdFlock
  greenhouse: { x: number; tilt: number; jitter: number[] }
  charts: { values: number[]; bars: number[] }
  leaves: { leaf: Leaf; figure: SceneFigure }[]
  motes: { x: number; y: number; radius: number; phase: number; speed: number }[]
}

/** A greenhouse at the edge of the picture, and what it measures. */
export const overview: TabScene<Overview> = {
  build(width, height, seed, noise2D) {
    const random = createSceneRandom(seed)
    const places = placeLeaves(width, height, 4, [120, 80, 100, 60], seed + 13)
    return {
      clouds: buildClouds(width, height, 4, seed),
      flock: buildBirdFlock(width, height, seed),
      greenhouse: buildGreenhouse(width, noise2D),
      charts: {
        values: Array.from({ length: 10 }, (_, k) => 25 * noise2D(0.8 * k, seed)),
        bars: Array.from({ length: 6 }, (_, k) => 10 + 30 * Math.abs(noise2D(k + seed, 0))),
      },
      leaves: places.map(({ x, y, size }, index) => {
        const type = index % 2 === 0 ? "monstera" : "cannabis"
        const [centreX, centreY] = [x + size / 2, y + size / 2]
        return {
          leaf: makeLeaf(type, centreX, centreY, size, (seed + 41 * index) * 0.012, noise2D),
          figure: figureAt(centreX, centreY, index < 2 ? "escape" : "none"),
        }
      }),
      motes: Array.from({ length: 40 }, () => ({
        x: random() * width,
        y: 100 + random() * (height - 100),
        radius: 1.5 + 2 * random(),
        phase: 2 * Math.PI * random(),
        speed: 0.5 + 0.2 * random(),
      })),
    }
  },

  draw(pen, state, t, width, height, noise3D, pointer) {
    drawClouds(pen, state.clouds, t, width, height, noise3D)
    drawBirdFlock(pen, state.flock, t, width, noise3D)
    drawGreenhouse(pen, state.greenhouse, t, noise3D)
    drawCharts(pen, state.charts, t, width, height, noise3D)
    for (const { leaf, figure } of state.leaves) {
      moveFigure(figure, pointer, t)
      // The leaf takes over the figure's position before the sway is worked out, because leafSway
      // and drawLeaf are given only the leaf.
      leaf.x = figure.currentX
      leaf.y = figure.currentY
      const { dx, dy } = leafSway(leaf, t, 12, noise3D)
      drawLeaf(pen, leaf, dx, dy, 0.25 * noise3D(0.01 * leaf.x, 0, 0.15 * t))
    }
    drawMotes(pen, state.motes, t, height, noise3D)
    drawVapour(pen, state.greenhouse.x, t)
  },
}

function buildGreenhouse(width: number, noise2D: Noise2D) {
  return {
    x: width - 137.5 + HOUSE.width / 2,
    tilt: ((3 * Math.PI) / 180) * noise2D(0, 5),
    jitter: Array.from({ length: 16 }, (_, index) => noise2D(index, 21)),
  }
}

function drawGreenhouse(
  pen: Pen,
  { x, tilt, jitter }: Overview["greenhouse"],
  t: number,
  noise3D: Noise3D,
) {
  const half = HOUSE.width / 2
  const y = HOUSE.top + HOUSE.height / 2
  // The origin becomes the house's middle, where the roof meets the walls: the ridge is at -ROOF,
  // about -64.6, and the floor at WALL, about 88.4.
  at(pen, x, y, tilt + 0.006 * noise3D(0, 0, 0.02 * t), () => {
    ink(pen, scenePalette.primaryStroke(0.2), 1)
    for (let k = 1; k <= 5; k++) {
      // The bars follow the roof's slope: at 3 / 6 the left one starts near x = -62.5 and y =
      // -32.3. The right one mirrors it, including the shift.
      const along = k / 6
      const [top, bottom] = [-ROOF * along, -ROOF * along * 0.06]
      const shift = jitter[k]!
      line(pen, -half * (1 - along) + shift, top, -half * (1 - along), bottom)
      line(pen, half * (1 - along) - shift, top, half * (1 - along), bottom)
    }
    for (let k = 1; k <= 6; k++) {
      const panelX = -half + (k * HOUSE.width) / 7
      line(pen, panelX + jitter[k + 5]!, 0, panelX, WALL)
    }
    // The frame is drawn after the thin bars, so its heavier lines cover their ends.
    ink(pen, scenePalette.primaryStroke(0.4), 2.7)
    polyline(pen, [
      [-half - 6, 3],
      [0, -ROOF],
      [half + 6, 3],
    ])
    line(pen, -9, -ROOF - 3, 9, -ROOF - 3)
    polyline(pen, [
      [-half, 0],
      [-half, WALL],
      [half, WALL],
      [half, 0],
      [-half, 0],
    ])
    // The door stands in the half that the picture shows.
    const door = -half + 42
    polyline(pen, [
      [door, WALL],
      [door, WALL - 46],
      [door + 20, WALL - 46],
      [door + 20, WALL],
    ])
    disc(pen, door + 15.5, WALL - 22, 1.8, scenePalette.primaryStroke(0.4))
  })
}

function drawCharts(
  pen: Pen,
  { values, bars }: Overview["charts"],
  t: number,
  width: number,
  height: number,
  noise3D: Noise3D,
) {
  // Draws a chart around its own origin with a slight drift and turn. The noise is read at the
  // chart's position, so the three move independently; the ink set below holds for all of them.
  const floating = (x: number, y: number, draw: () => void) => {
    const wobble = 2 * noise3D(0.01 * x, 0.01 * y, 0.04 * t)
    const turn = 0.03 * noise3D(0.01 * x, 0, 0.03 * t)
    at(pen, x + wobble, y + wobble / 2, turn, draw)
  }
  ink(pen, scenePalette.primaryStroke(0.3), 1.5)
  floating(40, height - 140, () => {
    line(pen, 0, 0, 80, 0)
    curve(
      pen,
      values.map((value, k): Point => [(80 * k) / 9, -30 - value]),
    )
  })
  floating(60, height - 55, () => {
    bars.forEach((bar, k) => {
      pen.strokeRect(11 * k, -bar, 8, bar)
    })
  })
  floating(width - 70, 0.55 * height, () => {
    const turn = 2 * Math.PI
    pen.beginPath()
    // The gauge runs clockwise from 0.3 to 0.82 of a turn, over the left and the top. The first
    // and last marks use the same shares, so they sit on its ends.
    pen.arc(0, 0, 25, 0.3 * turn, 0.82 * turn)
    pen.stroke()
    for (const share of [0.3, 0.55, 0.82]) {
      const [x, y] = [Math.cos(share * turn), Math.sin(share * turn)]
      line(pen, 16 * x, 16 * y, 25 * x, 25 * y)
    }
  })
}

function drawMotes(
  pen: Pen,
  motes: Overview["motes"],
  t: number,
  height: number,
  noise3D: Noise3D,
) {
  for (const mote of motes) {
    // A mote rises by its speed per call, regardless of t. Above 90 it restarts 5 below the bottom
    // edge, and since its radius is under 3.5 it is fully hidden at that moment.
    mote.y = mote.y < 90 ? height + 5 : mote.y - mote.speed
    const alpha = 0.18 + 0.1 * Math.sin(0.5 * t + mote.phase)
    const x = mote.x + 0.5 * noise3D(mote.phase, 0, 0.3 * t)
    disc(pen, x, mote.y, mote.radius, scenePalette.primaryStroke(alpha))
  }
}

function drawVapour(pen: Pen, houseX: number, t: number) {
  const left = houseX - HOUSE.width / 2
  for (let k = 0; k < 8; k++) {
    // The eight wisps cover the middle 80 percent of the house, from 25 to 225 of its 250 width.
    const x = left + HOUSE.width * (0.1 + (0.8 * k) / 7)
    const wisp = Array.from({ length: 7 }, (_, j): Point => {
      // The lowest point doesn't swing, so a wisp stays rooted while the rest waves. The reach
      // grows with k, from 4 for the first wisp to 9.6 for the last.
      const swing = j === 0 ? 0 : Math.sin(0.4 * t + 0.7 * k + 0.5 * j) * (4 + 0.8 * k)
      return [x + swing, HOUSE.top + WALL - 12 * j]
    })
    const alpha = Math.max(0.03, 0.08 + 0.05 * Math.sin(0.6 * t + 0.7 * k))
    ink(pen, scenePalette.primaryStroke(alpha), 0.8)
    curve(pen, wisp)
  }
}
