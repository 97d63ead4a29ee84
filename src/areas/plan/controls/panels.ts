export type PanelId = "ico" | "dev" | "img"

export const SIDE_PANEL_CODES: Record<PanelId, string> = { ico: "ICO", dev: "DEV", img: "IMG" }
