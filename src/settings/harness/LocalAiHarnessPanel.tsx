import { type ReactNode, useId, useState } from "react"
import { type LoadedModel, localLlamaEngine } from "@/assistant/onDevice/engine"
import {
  LOCAL_MODEL_VARIANT_IDS,
  type LocalModelVariantId,
  selectedVariantOf,
} from "@/assistant/onDevice/variants"
import { useInferenceStore } from "@/core/inference"
import { logger } from "@/core/log"
import { Button, Card, Input, Label } from "@/core/ui"
import {
  GENERATION_FIXTURE,
  runContextBench,
  runHarnessGeneration,
  runStructuredBench,
  summarizeHarnessError,
} from "./benches"
import { runHarnessUnderLease } from "./harnessLease"
import type { StructuredPass } from "./model/structuredOutput"

type Bench = "structured" | "context"

/** Measures the on-device model on a real phone. */
export function LocalAiHarnessPanel() {
  const { context, dispatch } = useInferenceStore()
  const { state, requestId, tokenCount, metrics, lastError } = context
  const [variant, setVariant] = useState<LocalModelVariantId>("ligera")
  const [contextTokens, setContextTokens] = useState("")
  const [loaded, setLoaded] = useState<LoadedModel | null>(null)
  const [error, setError] = useState<string | null>(null)
  const [text, setText] = useState("")
  const [pass, setPass] = useState<StructuredPass>("off")
  const [bench, setBench] = useState<Bench | null>(null)
  const isBusy = bench !== null || state === "generando" || state === "cancelando"

  async function load() {
    setError(null)
    const wanted = contextTokens.trim()
    try {
      setLoaded(
        await localLlamaEngine.load({
          variant,
          ...(wanted ? { contextTokens: Number(wanted) } : {}),
        }),
      )
    } catch (failure) {
      setError(summarizeHarnessError(failure).message)
    }
  }

  async function run(task: () => Promise<void>, cancelTask?: () => Promise<void>) {
    setError(null)
    try {
      setError(await runHarnessUnderLease(loaded !== null, task, cancelTask))
    } catch (failure) {
      setError(summarizeHarnessError(failure).message)
    }
  }

  async function runBench(name: Bench, task: () => Promise<void>) {
    setBench(name)
    await run(task)
    setBench(null)
  }

  function generate() {
    setText("")
    if (state !== "idle") dispatch("reiniciar")
    const add = (piece: string) => setText((written) => written + piece)
    return run(() => runHarnessGeneration(add), cancelRunning)
  }

  async function cancel() {
    if (state !== "generando" || !requestId) return
    dispatch("cancelar")
    await cancelRunning().catch((failure: { code?: string }) =>
      logger.warn(`CALDRIMO_LOCAL_AI_CANCEL_FAILED code=${failure.code ?? "CANCEL_FAILED"}`),
    )
  }

  return (
    <Card data-testid="local-ai-harness" className="flex flex-col gap-4 p-4 text-sm">
      <h2 className="font-semibold">Harness IA local (dev-only)</h2>
      <Choice
        label="Variante"
        value={variant}
        onChange={(value) => setVariant(selectedVariantOf(value))}
      >
        {LOCAL_MODEL_VARIANT_IDS.map((id) => (
          <option key={id}>{id}</option>
        ))}
      </Choice>
      <Label className="flex flex-col gap-2">
        contextTokens (requerido — el nativo rechaza vacío/no numérico)
        <Input
          type="number"
          data-testid="context-tokens-input"
          value={contextTokens}
          onChange={(event) => setContextTokens(event.target.value)}
        />
      </Label>
      <Button onClick={load}>Cargar variante</Button>
      {loaded && (
        <p data-testid="load-status">
          configuredContextTokens={String(loaded.configuredContextTokens)} · maxSafeContextTokens=
          {String(loaded.maxSafeContextTokens)}
        </p>
      )}
      {error && (
        <p role="alert" data-testid="load-error" className="text-danger">
          {error}
        </p>
      )}
      <Button disabled={isBusy} onClick={generate}>
        Generar (fixture {GENERATION_FIXTURE.id})
      </Button>
      <Button variant="outline" disabled={state !== "generando"} onClick={cancel}>
        Cancelar
      </Button>
      <p data-testid="inference-state">estado: {state}</p>
      <p data-testid="token-count">tokens: {tokenCount}</p>
      <p data-testid="generated-text" className="whitespace-pre-wrap">
        {text}
      </p>
      {metrics && (
        <p data-testid="metrics">
          TTFT {metrics.ttftMs} ms · {metrics.tokensPerSecond.toFixed(2)} u/s · cancelled=
          {String(metrics.cancelled)}
        </p>
      )}
      {lastError && (
        <p data-testid="last-error">
          {lastError.code}: {lastError.message}
        </p>
      )}
      <hr />
      <h3 className="font-semibold">Pasada estructurada</h3>
      <Choice
        label="Pasada"
        testId="structured-pass"
        value={pass}
        onChange={(value) => setPass(value === "on" ? "on" : "off")}
      >
        <option value="off">sin gramática (off)</option>
        <option value="on">con gramática/JSON-schema (on)</option>
      </Choice>
      <Button
        disabled={isBusy}
        onClick={() => runBench("structured", () => runStructuredBench(pass))}
      >
        {bench === "structured"
          ? "Corriendo fixtures estructuradas…"
          : "Correr fixtures estructuradas (20)"}
      </Button>
      <p data-testid="structured-hint" className="text-muted-foreground">
        Resultados y % estructurado: adb logcat (marcador CALDRIMO_STRUCT_BENCH).
      </p>
      <hr />
      <h3 className="font-semibold">Escalón de contexto</h3>
      <Button disabled={isBusy} onClick={() => runBench("context", runContextBench)}>
        {bench === "context"
          ? "Corriendo fixtures conversacionales…"
          : "Correr fixtures conversacionales (10)"}
      </Button>
      <p data-testid="context-hint" className="text-muted-foreground">
        TTFT/decode por fixture: adb logcat (marcador CALDRIMO_CTX_BENCH).
      </p>
    </Card>
  )
}

async function cancelRunning() {
  const { requestId } = useInferenceStore.getState().context
  if (requestId) await localLlamaEngine.cancel({ requestId })
}

interface ChoiceProps {
  label: string
  value: string
  onChange(value: string): void
  testId?: string
  children: ReactNode
}

function Choice({ label, value, onChange, testId, children }: ChoiceProps) {
  const id = useId()
  return (
    <div className="flex flex-col gap-2">
      <Label htmlFor={id}>{label}</Label>
      <select
        id={id}
        data-testid={testId}
        value={value}
        onChange={(event) => onChange(event.target.value)}
        className="min-h-11 rounded-lg border bg-background px-3"
      >
        {children}
      </select>
    </div>
  )
}
