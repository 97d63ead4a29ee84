interface HarnessToolProperty {
  type: "string" | "integer" | "number"
  enum?: readonly string[]
  minimum?: number
  maximum?: number
}

export interface HarnessToolSchema {
  type: "object"
  required: readonly string[]
  properties: Readonly<Record<string, HarnessToolProperty>>
}

const text = { type: "string" } as const
const oneOf = (...values: string[]) => ({ type: "string", enum: values }) as const
const between = (minimum: number, maximum: number) =>
  ({ type: "integer", minimum, maximum }) as const

const tool = (
  name: string,
  description: string,
  properties: HarnessToolSchema["properties"] = {},
) => ({
  name,
  description,
  parameters: {
    type: "object",
    required: Object.keys(properties),
    properties,
  } as HarnessToolSchema,
})

/** What the model is asked to call; nothing of it is ever run. */
export const LOCAL_AI_HARNESS_TOOLS = [
  tool("get_telemetry", "Lee la última medida de una sala.", {
    room: text,
    metric: oneOf("temp_c", "humidity_rh", "co2_ppm", "rpm", "negative_pressure_pct"),
  }),
  tool("set_relay", "Enciende o apaga un relé de un dispositivo.", {
    device_id: text,
    relay: between(1, 4),
    state: oneOf("on", "off"),
  }),
  tool("list_rooms", "Lista las salas."),
  tool("get_history", "Lee las medidas pasadas de una sala.", {
    room: text,
    metric: text,
    hours: between(1, 168),
  }),
  tool("create_alert", "Crea un aviso para cuando una medida pase un umbral.", {
    room: text,
    metric: text,
    operator: oneOf(">", "<", ">=", "<="),
    threshold: { type: "number" },
  }),
]

export interface ContextFixture {
  id: string
  prompt: string
  maxTokens: number
}

export interface StructuredFixture extends ContextFixture {
  expectedTool: string
}

const STRUCTURED_PROMPTS: [expectedTool: string, prompts: string[]][] = [
  [
    "get_telemetry",
    [
      "¿Qué temperatura hay ahora en la sala de floración?",
      "Decime la humedad actual de la sala de vegetativo.",
      "¿Cuánto CO2 hay en este momento en la carpa grande?",
      "¿A cuántas revoluciones gira el extractor de la sala 2?",
      "¿Qué presión negativa tiene la sala de secado?",
    ],
  ],
  [
    "set_relay",
    [
      "Encendé el relé 1 del dispositivo carpa-01.",
      "Apagá el relé 3 del dispositivo carpa-01.",
      "Poné en marcha el relé 2 del controlador secado-02.",
      "Cortá el relé 4 del controlador madres-01.",
    ],
  ],
  ["list_rooms", ["¿Qué salas tengo?", "Mostrame la lista de todas mis salas."]],
  [
    "get_history",
    [
      "¿Cómo varió la temperatura de la sala de floración en las últimas 24 horas?",
      "Quiero la humedad de la sala de secado de los últimos dos días.",
      "Mostrame el CO2 de la carpa grande de las últimas 6 horas.",
      "¿Qué temperaturas tuvo la sala de madres durante la última semana?",
    ],
  ],
  [
    "create_alert",
    [
      "Avisame si la temperatura de la sala de floración pasa de 30 grados.",
      "Creá un aviso para cuando la humedad de la sala de secado baje de 45 %.",
      "Quiero un aviso si el CO2 de la carpa grande llega a 1500 ppm o más.",
      "Avisame cuando la temperatura de la sala de madres sea de 18 grados o menos.",
      "Poné una alerta si la humedad de la sala de vegetativo supera el 75 %.",
    ],
  ],
]

const numbered = (letter: string, index: number) => `${letter}${String(index + 1).padStart(2, "0")}`

export const LOCAL_AI_HARNESS_FIXTURES: readonly StructuredFixture[] = STRUCTURED_PROMPTS.flatMap(
  ([expectedTool, prompts]) => prompts.map((prompt) => ({ expectedTool, prompt })),
).map((fixture, index) => ({ id: numbered("E", index), maxTokens: 96, ...fixture }))

export const CONTEXT_BENCH_FIXTURES: readonly ContextFixture[] = [
  "La sala está a 29 °C con 78 % de humedad. ¿Qué riesgo corren las plantas y qué hago primero?",
  "¿Cómo equilibro la presión negativa con la renovación de aire de una sala cerrada?",
  "El CO2 baja mucho en cuanto se encienden las luces. ¿Es normal?",
  "Dame una lista de control semanal para un riego automático.",
  "Un sensor de temperatura marca 4 grados más que otros dos. ¿A cuál le creo?",
  "Explicame qué es el VPD y para qué sirve.",
  "El extractor hace más ruido que la semana pasada. ¿Qué reviso?",
  "Quiero apagar luces cuando la temperatura pase de un límite. ¿Qué precauciones tomo?",
  "¿Qué diferencia hay entre la humedad junto a la hoja y la del aire de la sala?",
  "De noche la velocidad del ventilador tiene picos. ¿A qué se pueden deber?",
].map((prompt, index) => ({ id: numbered("C", index), prompt, maxTokens: 160 }))
