import { ROUTE_TAB_KEYS } from "@/core/navigation"

interface ArgumentSchema {
  type: "string" | "integer" | "number"
  enum?: readonly string[]
  minimum?: number
  maximum?: number
}

/** A JSON schema: strict about what the model may add. */
export interface ToolSchema {
  type: "object"
  additionalProperties: false
  required: readonly string[]
  properties: Readonly<Record<string, ArgumentSchema>>
}

/** Something the on-device model may propose; nothing of it runs by itself. */
export interface LocalToolDefinition {
  name: string
  description: string
  requiredScope: string
  relevantTabs: "ALL_TABS" | readonly string[]
  execution: "PROPOSE_ONLY"
  schema: ToolSchema
}

export interface ToolScopeState {
  allDisabled: boolean
  scopes: Readonly<Record<string, boolean>>
}

/** Tools of these scopes change something and are withheld while the grower only asks. */
const MUTATING_TOOL_SCOPES = new Set(["agent_enabled"])

export function validateToolDefinition(tool: LocalToolDefinition): LocalToolDefinition {
  const { name, description, requiredScope, relevantTabs, schema } = tool
  const isValid =
    name &&
    description &&
    requiredScope &&
    (relevantTabs === "ALL_TABS" || (Array.isArray(relevantTabs) && relevantTabs.length > 0)) &&
    schema.type === "object" &&
    schema.additionalProperties === false &&
    schema.required.every((argument) => Object.hasOwn(schema.properties, argument)) &&
    Object.values(schema.properties).every((property) => property.enum?.length !== 0)
  if (!isValid) throw new Error("TOOL_SCHEMA_INVALID")
  return Object.freeze({ ...tool })
}

function tool(
  name: string,
  description: string,
  requiredScope: string,
  relevantTabs: string[],
  properties: ToolSchema["properties"],
): LocalToolDefinition {
  return validateToolDefinition({
    name,
    description,
    requiredScope,
    relevantTabs,
    execution: "PROPOSE_ONLY",
    schema: {
      type: "object",
      additionalProperties: false,
      required: Object.keys(properties),
      properties,
    },
  })
}

const text = { type: "string" } as const
const oneOf = (...values: string[]) => ({ type: "string", enum: values }) as const
const between = (minimum: number, maximum: number) =>
  ({ type: "integer", minimum, maximum }) as const

export const LOCAL_TOOL_CATALOG: readonly LocalToolDefinition[] = Object.freeze([
  tool(
    "get_telemetry",
    "Lee la última telemetría de una sala.",
    "read_snapshot",
    ["overview", "rooms", "devices"],
    { room: text, metric: oneOf("temp_c", "humidity_rh", "co2_ppm") },
  ),
  tool(
    "get_history",
    "Lee histórico de una métrica.",
    "read_history",
    ["history", "overview", "rooms"],
    { room: text, metric: text, hours: between(1, 168) },
  ),
  tool("list_rooms", "Lista las salas del tenant.", "read_snapshot", ["overview", "rooms"], {}),
  tool(
    "set_relay",
    "Propone un cambio de relé en un dispositivo.",
    "agent_enabled",
    ["overview", "devices", "rooms"],
    { device_id: text, relay: between(1, 4), state: oneOf("on", "off") },
  ),
  tool(
    "create_alert",
    "Propone crear una alerta por umbral.",
    "agent_enabled",
    ["overview", "rooms", "devices"],
    {
      room: text,
      metric: text,
      operator: oneOf(">", "<", ">=", "<="),
      threshold: { type: "number" },
    },
  ),
])

function filterLocalTools(
  tools: readonly LocalToolDefinition[],
  { allDisabled, scopes }: ToolScopeState,
  mode: "ask" | "agent",
  tab: string,
): readonly LocalToolDefinition[] {
  if (!(ROUTE_TAB_KEYS as readonly string[]).includes(tab)) throw new Error("TAB_UNKNOWN")
  return Object.freeze(
    tools.filter(
      ({ requiredScope, relevantTabs }) =>
        !allDisabled &&
        scopes[requiredScope] === true &&
        (mode === "agent" || !MUTATING_TOOL_SCOPES.has(requiredScope)) &&
        (relevantTabs === "ALL_TABS" || relevantTabs.includes(tab)),
    ),
  )
}

const EVERY_SCOPE: ToolScopeState = {
  allDisabled: false,
  scopes: { agent_enabled: true, read_snapshot: true, read_history: true },
}

/** What the on-device model may propose on a tab. */
export const localToolsFor = (mode: "ask" | "agent", tab: string) =>
  filterLocalTools(LOCAL_TOOL_CATALOG, EVERY_SCOPE, mode, tab)
