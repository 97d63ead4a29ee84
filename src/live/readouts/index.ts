export { clampPercent } from "./model/clampPercent"
export { BulbGlyph, FanGlyph } from "./OutputGlyphs"
export { RollingNumber } from "./RollingNumber"
