import type { TextKey } from "@/i18n"

/** One thing of a device that a flow can read or set. */
export interface LogicCatalogEntity {
  key: string
  label: string
  /** The app's own word for it, where it has one. */
  nameKey?: TextKey
  /** "input.sensor", "input.di", "output.relay", "output.do", "output.analog", "setpoint"… */
  node_type: string
  subtype?: string | null
  enabled: boolean
  category?: string | null
  subcategory?: string | null
  advanced?: boolean
  valueType?: "int" | "float" | "bool" | "string"
  min?: number
  max?: number
}

export interface LogicCatalogDevice {
  device_id: string
  name: string
  online: boolean
  dashboard_id: string | null
  entities: LogicCatalogEntity[]
}
