import { nodeCategory } from "./capability"
import {
  expectedSensorKind,
  isPortTypeCompatible,
  type PortSide,
  portTypeOf,
  resolvePort,
  type SensorKind,
  sensorKindOfKey,
} from "./ports"
import type { LogicNode, LogicPort } from "./types"

export type InsightTone = "info" | "success" | "warning" | "error"

/** What the editor says in its one line about a node or a connection. */
export interface LogicInsight {
  type: InsightTone
  title: string
  message: string
  behavior?: string
  /** Whether the connection it speaks of may be made. */
  isStrictlyAllowed: boolean
  stats?: { nodes: number; edges: number }
}

export type Described = Pick<LogicNode, "type" | "data">
type Handle = string | null | undefined

const SENSOR_NAMES: Record<SensorKind, string> = {
  co2: "CO₂",
  temp: "temperatura",
  humidity: "humedad",
  light: "luz",
}

const PORT_LABELS = new Map([
  ["is_day", "día/noche"],
  ["outside", "temp. exterior"],
  ["co2_relay", "relé CO₂"],
  ["fan_out", "extractor"],
  ["fan_in", "intractor"],
  ["outtake", "extractor"],
  ["intake", "intractor"],
  ["exhaust", "extractor"],
  ["out", "salida"],
  ["in", "entrada"],
  ["pct", "nivel"],
  ["value", "valor"],
  ["input", "entrada"],
  ["output", "salida"],
])

export function portLabel(
  capabilityId: string,
  port: string,
  subtype: unknown,
  side: PortSide,
): string {
  const kind = side === "in" ? expectedSensorKind(capabilityId, port, subtype) : undefined
  return PORT_LABELS.get(port) ?? (kind ? SENSOR_NAMES[kind] : port.replaceAll("_", " "))
}

const invalid = (title: string, message: string, behavior: string): LogicInsight => ({
  type: "warning",
  title,
  message,
  behavior,
  isStrictlyAllowed: false,
})

const valid = (title: string, message: string, behavior: string): LogicInsight => ({
  type: "success",
  title,
  message,
  behavior,
  isStrictlyAllowed: true,
})

export function connectionInsight(
  source: Described,
  target: Described,
  sourcePort: Handle,
  targetPort: Handle,
): LogicInsight {
  const src = source.data.label || "Origen"
  const dst = target.data.label || "Destino"
  const output = portTypeOf(source.data, sourcePort, "out")
  const input = portTypeOf(target.data, targetPort, "in")
  if (!output || !input) {
    return invalid(
      "Conexión inválida",
      `${dst} no expone un puerto de entrada compatible.`,
      "Conectá hacia un nodo con entrada (condición / actuador / función).",
    )
  }
  if (!isPortTypeCompatible(output, input)) {
    return invalid(
      "Conexión inválida",
      `${output}→${input} bloqueado: ${src} → ${dst}.`,
      "Insertá un comparador (GreaterThan/LessThan) antes de la entrada lógica.",
    )
  }
  const actual = sensorKindOfKey(source.data.settings.entity_key)
  const expected = expectedSensorKind(
    target.data.capability_id,
    resolvePort(target.data, targetPort, "in") ?? "",
    target.data.settings.subtype,
  )
  if (actual && expected && actual !== expected) {
    return invalid(
      "Sensor incorrecto",
      `Esta entrada necesita un sensor de ${SENSOR_NAMES[expected]}, no de ${SENSOR_NAMES[actual]}.`,
      `Conectá un sensor de ${SENSOR_NAMES[expected]} a ${dst}.`,
    )
  }
  const message = `${src} → ${dst}.`
  const targetCategory = nodeCategory(target)
  if (targetCategory === "ACTUATOR") {
    return nodeCategory(source) === "SENSOR"
      ? valid("Control directo", message, `${dst} sigue la lectura de ${src}.`)
      : valid(
          "Acción condicionada",
          message,
          `${dst} se activa cuando se cumple la lógica de ${src}.`,
        )
  }
  if (targetCategory === "LOGIC") {
    return valid(
      "Lógica encadenada",
      message,
      "La señal entra al bus lógico para una nueva decisión.",
    )
  }
  return valid("Conexión válida", message, "La señal fluye de origen a destino.")
}

export function nodeInsight({ data }: Described): LogicInsight {
  const name = data.label || "Nodo"
  const labels = (ports: readonly LogicPort[], side: PortSide) =>
    ports.map(({ id }) => portLabel(data.capability_id, id, data.settings.subtype, side)).join(", ")
  const inputs = labels(data.io.inputs, "in")
  const outputs = labels(data.io.outputs, "out")
  const tell = (message: string, behavior: string): LogicInsight => ({
    type: "info",
    title: name,
    message,
    behavior,
    isStrictlyAllowed: true,
  })

  if (inputs && outputs) {
    return tell(
      `${name} · entradas: ${inputs} · salidas: ${outputs}.`,
      "Conectá un sensor compatible a cada entrada (arriba); las salidas (abajo) van a relés / 0-10V u otra lógica.",
    )
  }
  if (outputs) {
    return tell(
      `${name} · salida: ${outputs}.`,
      "Conectá su salida (abajo) a la entrada de un controlador, comparador o relé.",
    )
  }
  if (inputs) {
    return tell(
      `${name} · entrada: ${inputs}.`,
      "Conectá la salida de un sensor / controlador / compuerta a su entrada (arriba).",
    )
  }
  return tell(`${name}.`, "Este nodo no tiene puertos para conectar.")
}

const CONNECTING = "Conectando..."
const STATUS = "Estado del Sistema"

export const connectingInsight = (source: Described): LogicInsight => ({
  type: "info",
  title: CONNECTING,
  message: `Tocá un puerto compatible para conectar ${source.data.label || "Nodo Origen"}.`,
  behavior: "Te aviso si la conexión es válida al elegir el destino.",
  isStrictlyAllowed: true,
})

export const warningInsight = (message: string): LogicInsight => ({
  type: "warning",
  title: "Atención",
  message,
  isStrictlyAllowed: false,
})

export const LOOP_INSIGHT: LogicInsight = {
  type: "error",
  title: "Bucle Infinito Detectado",
  message: "Esta conexión crearía un ciclo de retroalimentación infinito.",
  behavior:
    "El Zuzod Uvazez se bloquearía intentando procesar esta conexión en bucle. Conexión rechazada por seguridad.",
  isStrictlyAllowed: false,
}

/** The counts of the graph, unless something is being said that the user still needs. */
export function statusInsight(
  current: LogicInsight | null,
  nodes: number,
  edges: number,
): LogicInsight {
  const isNeeded =
    current?.type === "success" || (current?.type === "info" && current.title !== STATUS)
  if (current && isNeeded) return current
  return {
    type: "info",
    title: STATUS,
    message: `Zuzod Uvazez activo con ${nodes} nodos y ${edges} conexiones.`,
    isStrictlyAllowed: true,
    stats: { nodes, edges },
  }
}
