export {
  buildSnowflakes,
  drawSnowflakes,
  drawTapEffects,
  makeTapEffect,
  SNOW_WHITE,
  type Snowflake,
  stepSnowflakes,
  stepTapEffects,
  type TapEffect,
} from "./ambient"
export { createSceneRandom, sceneSeedHash } from "./model/random"
export { colorThemeOf } from "./model/themes"
export { getActiveTheme, setActiveTheme } from "./palette"
export { sceneOf, TAB_SCENES } from "./registry"
export { AWAY, isOver, type Noise2D, type Noise3D, type ScenePointer } from "./scene"
