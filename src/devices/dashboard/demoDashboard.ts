import type { DashboardRecord } from "./model/definition"

export const DEMO_DASHBOARD: DashboardRecord = {
  dashboard_id: "demo",
  schema_version: "1.0",
  tenant_id: null,
  created_at: "2026-01-12T09:00:00Z",
  updated_at: "2026-01-12T09:00:00Z",
  definition: {
    components: [
      { type: "gauge", title: "Temperature", binding: "temp_1_c", unit: "°C", max: 50 },
      { type: "gauge", title: "Humidity", binding: "humidity_rh", unit: "%" },
      { type: "stat_card", title: "CO₂", binding: "co2_ppm", unit: "ppm" },
    ],
  },
}
