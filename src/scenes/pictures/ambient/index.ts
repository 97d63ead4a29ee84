export { aurora } from "./aurora"
export { christmas } from "./christmas"
export { daySky } from "./daySky"
export { kittens } from "./kittens"
export { saturn } from "./saturn"
export { ships } from "./ships"
export {
  buildSnowflakes,
  drawSnowflakes,
  SNOW_WHITE,
  type Snowflake,
  stepSnowflakes,
} from "./snow"
export { snowy } from "./snowy"
export { drawTapEffects, makeTapEffect, stepTapEffects, type TapEffect } from "./tapEffects"
