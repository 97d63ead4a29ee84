import { z } from "zod"
import { readableList, readableRecords } from "@/core/answers"
import type { LogicCatalogDevice } from "./catalogDevice"
import type {
  AutomationFlow,
  FlowCheck,
  LogicCapability,
  PortType,
  SettingProperty,
  SettingsSchema,
} from "./types"

/** A saved flow; the list's entries carry their id. */
export type LogicFlowSummary = Pick<AutomationFlow, "name" | "enabled" | "active_to"> & {
  id: string
}

const name = z.string().catch("")
const moment = z.number().nullable().catch(null)
const record = z.record(z.string(), z.unknown())

/** Leaves out a member that can't be read, instead of the record that has it. */
const optional = <Value>(value: z.ZodType<Value>) => value.optional().catch(undefined)

const flowSummary = z.object({
  id: z.union([z.string(), z.number()]).transform(String),
  name,
  enabled: z.boolean().catch(false),
  active_to: moment,
})

const choice = z.union([z.string().min(1), z.number(), z.boolean()])

const property: z.ZodType<SettingProperty> = z.looseObject({
  type: optional(z.string()),
  minimum: optional(z.number()),
  maximum: optional(z.number()),
  enum: optional(readableList(choice)),
  pattern: optional(z.string()),
})

const settingsSchema: z.ZodType<SettingsSchema> = z.looseObject({
  type: optional(z.string()),
  properties: optional(z.record(z.string(), property.catch({}))),
})

// Kept also with ports of a type to come: a saved flow that uses it would lose its wires.
const capability = z.object({
  id: z.string(),
  kind: name,
  port_types: record.catch({}).transform(portTypes),
  json_schema: settingsSchema.catch({}),
})

const entity = z.looseObject({
  key: z.string(),
  label: z.string(),
  node_type: z.string(),
  enabled: z.boolean().catch(true),
  category: optional(z.string().nullable()),
  subcategory: optional(z.string().nullable()),
  advanced: optional(z.boolean()),
  valueType: optional(z.enum(["int", "float", "bool", "string"])),
  min: optional(z.number()),
  max: optional(z.number()),
})

const savedFlow: z.ZodType<AutomationFlow> = z.object({
  name,
  // A flow that is opened without one of its parts would be saved as another flow.
  nodes: z.array(
    z.object({
      id: z.string(),
      capability_id: z.string(),
      settings: record.catch({}),
      interest: z.unknown().optional(),
    }),
  ),
  connections: z.array(
    z.object({
      src_node: z.string(),
      src_port: z.string(),
      dst_node: z.string(),
      dst_port: z.string(),
    }),
  ),
  active_from: moment,
  active_to: moment,
  enabled: z.boolean().catch(false),
  organizer_room_id: z.string().nullable().catch(null),
  execution_target: z.enum(["cloud", "local"]).catch("cloud"),
})

const flowCheck: z.ZodType<FlowCheck> = z.object({
  valid: z.boolean().catch(false),
  error: optional(z.string()),
})

const device = z.object({
  device_id: z.string(),
  name,
  online: z.boolean().catch(false),
  dashboard_id: z.string().nullable().catch(null),
  entities: readableList(entity).catch([]),
})

function portTypes(ports: Record<string, unknown>): Record<string, PortType> {
  const named = Object.entries(ports).filter(([, type]) => typeof type === "string")
  return Object.fromEntries(named as [string, PortType][])
}

const recordsOf = <Item>(schema: z.ZodType<Item>, answer: unknown) =>
  readableRecords(schema, answer || [])

export const toFlowSummaries = (answer: unknown): LogicFlowSummary[] =>
  recordsOf(flowSummary, answer)
export const toCapabilities = (answer: unknown): LogicCapability[] => recordsOf(capability, answer)
export const toCatalogDevices = (answer: unknown): LogicCatalogDevice[] => recordsOf(device, answer)
export const toSavedFlow = (answer: unknown): AutomationFlow | null =>
  savedFlow.nullable().parse(answer || null)
export const toFlowCheck = (answer: unknown): FlowCheck =>
  flowCheck.safeParse(answer).data ?? { valid: false }
