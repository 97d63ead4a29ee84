export type PanelId = "ico" | "dev" | "img"
