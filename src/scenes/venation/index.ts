export { SurfaceEffect } from "./SurfaceEffect"
