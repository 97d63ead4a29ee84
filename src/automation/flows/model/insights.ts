import type { Translate } from "@/i18n"
import { asWritten } from "./asWritten"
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
  /** Only the counts of the graph have them. */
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

const sensorName = (kind: SensorKind, t: Translate) => t(`logic.sensor.${kind}`, SENSOR_NAMES[kind])

const PORT_LABELS = {
  is_day: "día/noche",
  outside: "temp. exterior",
  co2_relay: "relé CO₂",
  fan_out: "extractor",
  fan_in: "intractor",
  outtake: "extractor",
  intake: "intractor",
  exhaust: "extractor",
  out: "salida",
  in: "entrada",
  pct: "nivel",
  value: "valor",
  input: "entrada",
  output: "salida",
}

const hasLabel = (port: string): port is keyof typeof PORT_LABELS =>
  Object.hasOwn(PORT_LABELS, port)

export function portLabel(
  capabilityId: string,
  port: string,
  subtype: unknown,
  side: PortSide,
  t = asWritten,
): string {
  if (hasLabel(port)) return t(`logic.port.${port}`, PORT_LABELS[port])
  const kind = side === "in" ? expectedSensorKind(capabilityId, port, subtype) : undefined
  return kind ? sensorName(kind, t) : port.replaceAll("_", " ")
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
  t = asWritten,
): LogicInsight {
  const ends = {
    source: source.data.label || t("logic.insight.source", "Origen"),
    target: target.data.label || t("logic.insight.target", "Destino"),
  }
  const output = portTypeOf(source.data, sourcePort, "out")
  const input = portTypeOf(target.data, targetPort, "in")
  if (!output || !input) {
    return invalid(
      t("logic.insight.invalid", "Conexión inválida"),
      t("logic.insight.no_input", "{{target}} no expone un puerto de entrada compatible.", ends),
      t(
        "logic.insight.no_input_help",
        "Conectá hacia un nodo con entrada (condición / actuador / función).",
      ),
    )
  }
  if (!isPortTypeCompatible(output, input)) {
    return invalid(
      t("logic.insight.invalid", "Conexión inválida"),
      t("logic.insight.blocked", "{{output}}→{{input}} bloqueado: {{source}} → {{target}}.", {
        ...ends,
        output,
        input,
      }),
      t(
        "logic.insight.blocked_help",
        "Insertá un comparador (GreaterThan/LessThan) antes de la entrada lógica.",
      ),
    )
  }
  const actual = sensorKindOfKey(source.data.settings.entity_key)
  const expected = expectedSensorKind(
    target.data.capability_id,
    resolvePort(target.data, targetPort, "in") ?? "",
    target.data.settings.subtype,
  )
  if (actual && expected && actual !== expected) {
    const kinds = { actual: sensorName(actual, t), expected: sensorName(expected, t) }
    return invalid(
      t("logic.insight.wrong_sensor", "Sensor incorrecto"),
      t(
        "logic.insight.wrong_sensor_kind",
        "Esta entrada necesita un sensor de {{expected}}, no de {{actual}}.",
        kinds,
      ),
      t("logic.insight.wrong_sensor_help", "Conectá un sensor de {{expected}} a {{target}}.", {
        ...ends,
        ...kinds,
      }),
    )
  }
  const message = `${ends.source} → ${ends.target}.`
  const targetCategory = nodeCategory(target)
  if (targetCategory === "ACTUATOR") {
    return nodeCategory(source) === "SENSOR"
      ? valid(
          t("logic.insight.direct", "Control directo"),
          message,
          t("logic.insight.direct_help", "{{target}} sigue la lectura de {{source}}.", ends),
        )
      : valid(
          t("logic.insight.conditional", "Acción condicionada"),
          message,
          t(
            "logic.insight.conditional_help",
            "{{target}} se activa cuando se cumple la lógica de {{source}}.",
            ends,
          ),
        )
  }
  if (targetCategory === "LOGIC") {
    return valid(
      t("logic.insight.chained", "Lógica encadenada"),
      message,
      t("logic.insight.chained_help", "La señal entra al bus lógico para una nueva decisión."),
    )
  }
  return valid(
    t("logic.insight.valid", "Conexión válida"),
    message,
    t("logic.insight.valid_help", "La señal fluye de origen a destino."),
  )
}

export function nodeInsight({ data }: Described, t = asWritten): LogicInsight {
  const name = data.label || t("logic.insight.node", "Nodo")
  const labels = (ports: readonly LogicPort[], side: PortSide) =>
    ports
      .map(({ id }) => portLabel(data.capability_id, id, data.settings.subtype, side, t))
      .join(", ")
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
      t("logic.insight.both_sides", "{{name}} · entradas: {{inputs}} · salidas: {{outputs}}.", {
        name,
        inputs,
        outputs,
      }),
      t(
        "logic.insight.both_sides_help",
        "Conectá un sensor compatible a cada entrada (arriba); las salidas (abajo) van a relés / 0-10V u otra lógica.",
      ),
    )
  }
  if (outputs) {
    return tell(
      t("logic.insight.only_outputs", "{{name}} · salida: {{outputs}}.", { name, outputs }),
      t(
        "logic.insight.only_outputs_help",
        "Conectá su salida (abajo) a la entrada de un controlador, comparador o relé.",
      ),
    )
  }
  if (inputs) {
    return tell(
      t("logic.insight.only_inputs", "{{name}} · entrada: {{inputs}}.", { name, inputs }),
      t(
        "logic.insight.only_inputs_help",
        "Conectá la salida de un sensor / controlador / compuerta a su entrada (arriba).",
      ),
    )
  }
  return tell(`${name}.`, t("logic.insight.no_ports", "Este nodo no tiene puertos para conectar."))
}

export const connectingInsight = (source: Described, t = asWritten): LogicInsight => ({
  type: "info",
  title: t("logic.insight.connecting", "Conectando..."),
  message: t("logic.insight.connecting_from", "Tocá un puerto compatible para conectar {{name}}.", {
    name: source.data.label || t("logic.insight.source_node", "Nodo Origen"),
  }),
  behavior: t(
    "logic.insight.connecting_help",
    "Te aviso si la conexión es válida al elegir el destino.",
  ),
  isStrictlyAllowed: true,
})

export const warningInsight = (message: string, t = asWritten): LogicInsight => ({
  type: "warning",
  title: t("logic.insight.warning", "Atención"),
  message,
  isStrictlyAllowed: false,
})

export const loopInsight = (t = asWritten): LogicInsight => ({
  type: "error",
  title: t("logic.insight.loop", "Bucle Infinito Detectado"),
  message: t(
    "logic.insight.loop_closed",
    "Esta conexión crearía un ciclo de retroalimentación infinito.",
  ),
  behavior: t(
    "logic.insight.loop_help",
    "El Zuzod Uvazez se bloquearía intentando procesar esta conexión en bucle. Conexión rechazada por seguridad.",
  ),
  isStrictlyAllowed: false,
})

/** The counts of the graph, unless something is being said that the user still needs. */
export function statusInsight(
  current: LogicInsight | null,
  nodes: number,
  edges: number,
  t = asWritten,
): LogicInsight {
  const isNeeded = current?.type === "success" || (current?.type === "info" && !current.stats)
  if (current && isNeeded) return current
  return {
    type: "info",
    title: t("logic.insight.status", "Estado del Sistema"),
    message: t(
      "logic.insight.status_counts",
      "Zuzod Uvazez activo con {{nodes}} nodos y {{edges}} conexiones.",
      { nodes, edges },
    ),
    isStrictlyAllowed: true,
    stats: { nodes, edges },
  }
}
