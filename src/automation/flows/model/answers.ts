import { z } from "zod"
import { readableList, readableRecords } from "@/core/answers"
import type { LogicCatalogDevice } from "./catalogDevice"
import type { AutomationFlow, LogicCapability, PortType } from "./types"

/** A saved flow; the list's entries carry their id. */
export type LogicFlowSummary = Pick<AutomationFlow, "name" | "enabled"> & { id: string }

const isText = (value: unknown) => typeof value === "string"
const name = z.string().catch("")

const flowSummary = z.object({
  id: z.union([z.string(), z.number()]).transform(String),
  name,
  enabled: z.boolean().catch(false),
})

// Kept also with ports of a type to come: a saved flow that uses it would lose its wires.
const capability = z.object({
  id: z.string(),
  kind: name,
  port_types: z.record(z.string(), z.custom<PortType>(isText)).catch({}),
  json_schema: z.record(z.string(), z.unknown()).catch({}),
})

const entity = z.looseObject({
  key: z.string(),
  label: z.string(),
  node_type: z.string(),
  enabled: z.boolean().catch(true),
})

const device = z.object({
  device_id: z.string(),
  name,
  online: z.boolean().catch(false),
  dashboard_id: z.string().nullable().catch(null),
  entities: readableList(entity).catch([]),
})

const recordsOf = <Item>(schema: z.ZodType<Item>, answer: unknown) =>
  readableRecords(schema, answer || [])

export const toFlowSummaries = (answer: unknown): LogicFlowSummary[] =>
  recordsOf(flowSummary, answer)
export const toCapabilities = (answer: unknown): LogicCapability[] => recordsOf(capability, answer)
export const toCatalogDevices = (answer: unknown): LogicCatalogDevice[] => recordsOf(device, answer)
