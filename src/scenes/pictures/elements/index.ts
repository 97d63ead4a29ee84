export { type BirdFlock, buildBirdFlock, drawBirdFlock } from "./birds"
export { buildClouds, type Cloud, drawClouds } from "./clouds"
export { figureAt, moveFigure, type SceneFigure } from "./figures"
export {
  drawLeaf,
  drawSwayingLeaves,
  type Leaf,
  leafSway,
  makeLeaf,
  placeLeaves,
} from "./leaves"
