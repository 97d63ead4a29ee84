import { type Rgb, rgba } from "../model/themes"

const fixed = (color: Rgb) => (alpha: number) => rgba(color, alpha)

export const gold = fixed([230, 190, 90])
export const white = fixed([245, 245, 250])
export const brown = fixed([120, 85, 55])
export const redNose = fixed([220, 60, 60])
export const grey = fixed([70, 70, 70])
export const orange = fixed([240, 140, 40])
