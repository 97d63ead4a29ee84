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

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null

/** Null for an answer that is no dashboard at all, such as a hotel's sign-in page. */
export function toDashboard(answer: unknown): DashboardRecord | null {
  if (!isObject(answer)) return null
  const record = answer as unknown as DashboardRecord
  const textOf = (value: unknown) => (isObject(value) ? "" : String(value ?? ""))
  return {
    ...record,
    dashboard_id: textOf(record.dashboard_id),
    schema_version: textOf(record.schema_version),
  }
}

export function dashboardComponents(dashboard: DashboardRecord | undefined): DashboardComponent[] {
  const components = dashboard?.definition?.components
  return Array.isArray(components) ? components.filter(isObject) : []
}
