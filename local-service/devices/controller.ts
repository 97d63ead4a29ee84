import type { Values } from "./setpointRules"
import type { Course } from "./simulation/climate"

export interface Alarm {
  id: string
  type: string
  severity: "critical" | "high" | "medium" | "low"
  message: string
  triggered_at: string
  resolved_at: string | null
  active: boolean
  acknowledged_at: string | null
}

export interface Trigger {
  subref: string
  kind: "alarm" | "anomaly" | "control" | "condition"
  domain: string
  display_name: string
  behavior: boolean
  active: boolean
  eval_config: Record<string, unknown>
}

export interface FirmwareComponent {
  version: string | null
  avail_version: string | null
  update_available: boolean
  updated_at: string | null
}

export interface Preset {
  id: string
  name: string
  payload: Values
  is_default: boolean
  ignored_fields: string[]
}

export type CommandStatus = "pending" | "success" | "failed" | "timeout" | "superseded"

export interface Command {
  command_id: string
  action: string
  status: CommandStatus
  created_at: number
  /** Carried out by the controller once the command reaches it. */
  run: () => CommandStatus
  keys: string[]
  /** A result decided beforehand by a test. */
  fate?: CommandStatus
}

export interface Controller {
  id: string
  device_id: string
  tenant_id: string
  name: string
  dashboard_id: string | null
  device_type: string
  driver_type: string
  rssi: number
  /** 3 measures CO2 too, 1 doesn't. */
  sensorType: number
  /** Makes each room a little different. */
  character: number

  targets: Values
  reported: Values
  course: Course
  relays: boolean[]
  /** Readings and outputs fixed from outside, by the name the controller reports them under. */
  held: Record<string, unknown>
  heldSince: number

  lastReportAt: number
  silent: boolean
  /** Null: changed settings are never confirmed. */
  confirmAfterMs: number | null
  restartMs: number
  firmwareStepMs: number
  firmwareOutcome: "whole" | "failed" | "rolled_back"

  clock: {
    auto: boolean
    tz: number
    aheadMs: number
    dayCounter: number
    requested: string | null
  }
  firmware: Record<string, FirmwareComponent>
  commands: Command[]
  fates: CommandStatus[]
  alarms: Alarm[]
  triggers: Trigger[]
  presets: Preset[]
  activePresetId: string | null
}
