/*
 * Draws the cloth that a plane tows behind it. A draw works out the tow point from the plane,
 * makes the cloth on the entity if it has none yet, steps it, and then fills it quad by quad with
 * the name on top. Since drawing also moves the cloth, a second draw in the same frame would step
 * it twice.
 */
import { at, type Pen } from "@/scenes/pen"
import {
  BANNER,
  type BannerCloth,
  clothPoint,
  createBannerCloth,
  stepBannerCloth,
} from "../model/bannerCloth"
import type { ParadeEntity } from "../model/entity"

/** The cloth moves whenever it is drawn, and goes with its plane. */
export function drawBanner(pen: Pen, entity: ParadeEntity, planeY: number): void {
  const { x, facing, phase, scale } = entity
  const tow = { x: x - facing * 18 * scale, y: planeY - 2, facing, phase }
  entity.cloth ??= createBannerCloth(tow)
  stepBannerCloth(entity.cloth, tow)
  drawBannerCloth(pen, entity.cloth, entity)
}

function drawBannerCloth(pen: Pen, cloth: BannerCloth, { adText, colors }: ParadeEntity) {
  const visible = Math.floor(BANNER.cols * cloth.deploy)
  // A quad spans two neighbouring columns, so a cloth with less than that rolled out paints
  // nothing.
  if (visible < 2) return
  pen.save()
  pen.fillStyle = colors.secondary
  for (let row = 0; row < BANNER.rows - 1; row++) {
    for (let col = 0; col < visible - 1; col++) fillQuad(pen, cloth, col, row)
  }
  if (adText && cloth.deploy > 0.5) {
    const middle = Math.floor(visible / 2)
    const [from, to] = [clothPoint(cloth, middle, 3), clothPoint(cloth, middle + 1, 3)]
    // The cloth runs back from the plane: on a plane that flies right it runs to the left.
    const sign = to.x < from.x ? -1 : 1
    // Applying the sign to both differences keeps the angle within a quarter turn, so the name
    // stays upright: from (100, 20) to (95, 21) gives atan2(-1, 5), about -0.2.
    const slope = Math.atan2(sign * (to.y - from.y), sign * (to.x - from.x))
    at(pen, from.x, from.y, slope, () => {
      // Replaces the alpha left by the last quad and fades the name in: 0.5 at a deploy of 0.65,
      // full from 0.8.
      pen.globalAlpha = Math.min(1, (cloth.deploy - 0.5) / 0.3)
      pen.fillStyle = colors.primary
      pen.font = "bold 7px sans-serif"
      pen.textAlign = "center"
      pen.fillText(adText, 0, 3)
    })
  }
  pen.restore()
}

function fillQuad(pen: Pen, cloth: BannerCloth, col: number, row: number) {
  const [a, b] = [clothPoint(cloth, col, row), clothPoint(cloth, col + 1, row)]
  const [c, d] = [clothPoint(cloth, col + 1, row + 1), clothPoint(cloth, col, row + 1)]
  pen.globalAlpha = Math.min(1, 0.43 + (0.06 * Math.abs(b.x - a.x)) / 20)
  pen.beginPath()
  for (const { x, y } of [a, b, c, d]) pen.lineTo(x, y)
  pen.fill()
}
