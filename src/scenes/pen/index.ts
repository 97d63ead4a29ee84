export {
  at,
  box,
  circle,
  curve,
  disc,
  ellipse,
  ink,
  line,
  oval,
  type Pen,
  type Point,
  polyline,
} from "./pen"
