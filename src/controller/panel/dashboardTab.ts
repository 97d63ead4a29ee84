export type DashboardTabId = "overview" | "co2" | "light" | "fan" | "exits" | "general"
