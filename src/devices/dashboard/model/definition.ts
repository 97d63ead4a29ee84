export interface DashboardComponent {
  type?: string
  title?: string
  subtitle?: string
  binding?: string
  data_key?: string
  value?: unknown
  unit?: string
  min?: number
  max?: number
  target?: number
  points?: TrendStripPoint[]
  series?: string[]
  variant?: string
  [member: string]: unknown
}

export interface TrendStripPoint {
  x: string | number
  y: number
}

export interface DashboardRecord {
  dashboard_id: string
  schema_version: string
  definition: { components?: unknown; theme?: unknown } | null
  tenant_id: string | null
  created_at: string
  updated_at: string
}

export interface DashboardWidgetProps {
  definition: DashboardComponent & { theme?: unknown; dashboardId?: string }
  deviceId: string
}

export const CONTROLLER_TYPE = "velkor_fan_32a"

export function dashboardComponents(dashboard: DashboardRecord | undefined): DashboardComponent[] {
  const components = dashboard?.definition?.components
  return Array.isArray(components) ? components : []
}
