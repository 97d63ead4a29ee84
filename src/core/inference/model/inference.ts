export type InferenceState = "idle" | "generando" | "cancelando" | "terminada" | "error"
export type InferenceEvent = "iniciar" | "token" | "cancelar" | "finalizar" | "fallar" | "reiniciar"

export interface InferenceMetrics {
  ttftMs: number
  tokens: number
  tokensPerSecond: number
  cancelled: boolean
}

export interface InferenceFailure {
  code: string
  message: string
}

export interface InferenceContext {
  readonly state: InferenceState
  readonly requestId: string | null
  readonly tokenCount: number
  readonly metrics: InferenceMetrics | null
  readonly lastError: InferenceFailure | null
}

export const INITIAL_INFERENCE_CONTEXT: InferenceContext = {
  state: "idle",
  requestId: null,
  tokenCount: 0,
  metrics: null,
  lastError: null,
}

const INFERENCE_TRANSITIONS: Readonly<
  Record<InferenceState, Readonly<Partial<Record<InferenceEvent, InferenceState>>>>
> = {
  idle: { iniciar: "generando" },
  generando: {
    token: "generando",
    cancelar: "cancelando",
    finalizar: "terminada",
    fallar: "error",
  },
  cancelando: { finalizar: "terminada", fallar: "error" },
  terminada: { reiniciar: "idle" },
  error: { reiniciar: "idle" },
}

class IllegalInferenceTransitionError extends Error {
  override readonly name = "IllegalInferenceTransitionError"
  readonly from: InferenceState
  readonly event: InferenceEvent

  constructor(from: InferenceState, event: InferenceEvent, detail: string) {
    super(`transición ilegal: ${from} --${event}--> (${detail})`)
    this.from = from
    this.event = event
  }
}

function lookupInferenceTransition(
  state: InferenceState,
  event: InferenceEvent,
): InferenceState | null {
  return INFERENCE_TRANSITIONS[state][event] ?? null
}

type Members<T> = Partial<Record<keyof T, unknown>> | null | undefined

function isInferenceStartPayload(value: unknown): value is { requestId: string } {
  const { requestId } = (value as Members<{ requestId: string }>) ?? {}
  return typeof requestId === "string" && requestId !== ""
}

function isInferenceMetrics(value: unknown): value is InferenceMetrics {
  const metrics = (value as Members<InferenceMetrics>) ?? {}
  return (
    typeof metrics.ttftMs === "number" &&
    typeof metrics.tokens === "number" &&
    typeof metrics.tokensPerSecond === "number" &&
    typeof metrics.cancelled === "boolean"
  )
}

function isInferenceFailure(value: unknown): value is InferenceFailure {
  const failure = (value as Members<InferenceFailure>) ?? {}
  return (
    typeof failure.code === "string" && failure.code !== "" && typeof failure.message === "string"
  )
}

function requireInferencePayload<T>(
  payload: unknown,
  event: InferenceEvent,
  check: (value: unknown) => value is T,
): T {
  if (check(payload)) return payload
  throw new Error(
    `applyInferenceEvent: el evento '${event}' requiere payload con forma válida, llegó: ${JSON.stringify(payload)}`,
  )
}

export function applyInferenceEvent(
  context: InferenceContext,
  event: InferenceEvent,
  payload?: unknown,
): InferenceContext {
  const state = lookupInferenceTransition(context.state, event)
  if (!state) {
    throw new IllegalInferenceTransitionError(
      context.state,
      event,
      "no está en la tabla de transiciones",
    )
  }
  switch (event) {
    case "iniciar": {
      const { requestId } = requireInferencePayload(payload, event, isInferenceStartPayload)
      return { ...INITIAL_INFERENCE_CONTEXT, state, requestId }
    }
    case "token":
      return { ...context, state, tokenCount: context.tokenCount + 1 }
    case "cancelar":
      return { ...context, state }
    case "finalizar": {
      const metrics = requireInferencePayload(payload, event, isInferenceMetrics)
      return { ...context, state, metrics, lastError: null }
    }
    case "fallar": {
      const lastError = requireInferencePayload(payload, event, isInferenceFailure)
      return { ...context, state, lastError }
    }
    case "reiniciar":
      return INITIAL_INFERENCE_CONTEXT
  }
}
