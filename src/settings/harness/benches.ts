import {
  type GenerateRequest,
  type GenerationMetrics,
  LlamaGenerationError,
  streamLocalGeneration,
} from "@/assistant/onDevice/engine"
import { useInferenceStore } from "@/core/inference"
import { logger } from "@/core/log"
import {
  CONTEXT_BENCH_FIXTURES,
  type ContextFixture,
  LOCAL_AI_HARNESS_FIXTURES,
  type StructuredFixture,
} from "./model/fixtures"
import {
  buildBenchRequest,
  matchesToolSchema,
  type StructuredPass,
  toolSchemaFor,
} from "./model/structuredOutput"

const log = logger.scoped("local-ai-harness")
const logResult = (marker: string, result: object) => log.info(marker, JSON.stringify(result))

export const GENERATION_FIXTURE = CONTEXT_BENCH_FIXTURES[0]!

export const summarizeHarnessError = (error: unknown) => ({
  code: error instanceof LlamaGenerationError ? error.code : "HARNESS_UNKNOWN",
  message: error instanceof Error ? error.message : String(error),
})

async function generate(
  request: GenerateRequest,
  onText: (text: string) => void,
  onRequestId?: (requestId: string) => void,
): Promise<GenerationMetrics> {
  const answer = streamLocalGeneration(request, { onRequestId })
  let next = await answer.next()
  while (!next.done) {
    onText(next.value)
    next = await answer.next()
  }
  return next.value
}

const measured = ({ ttftMs, tokens, tokensPerSecond, cancelled }: GenerationMetrics) => ({
  ttftMs,
  tokens,
  tokensPerSecond,
  cancelled,
})

async function runStructuredFixture(pass: StructuredPass, fixture: StructuredFixture) {
  const { id, expectedTool } = fixture
  const marker = "CALDRIMO_STRUCT_BENCH"
  let answer = ""
  try {
    const metrics = await generate(buildBenchRequest(pass, fixture), (text) => {
      answer += text
    })
    const valid = matchesToolSchema(answer, toolSchemaFor(expectedTool))
    logResult(marker, { pass, id, valid, ...measured(metrics) })
  } catch (error) {
    logResult(marker, { pass, id, valid: false, errorCode: summarizeHarnessError(error).code })
  }
}

async function runContextFixture({ id, prompt, maxTokens }: ContextFixture) {
  const marker = "CALDRIMO_CTX_BENCH"
  try {
    const metrics = await generate({ prompt, maxTokens }, () => undefined)
    logResult(marker, { id, ...measured(metrics) })
  } catch (error) {
    logResult(marker, { id, errorCode: summarizeHarnessError(error).code })
  }
}

/** How many of the expected tool calls come out valid; the results go to the log. */
export async function runStructuredBench(pass: StructuredPass): Promise<void> {
  for (const fixture of LOCAL_AI_HARNESS_FIXTURES) await runStructuredFixture(pass, fixture)
  logResult("CALDRIMO_STRUCT_BENCH_DONE", { pass, total: LOCAL_AI_HARNESS_FIXTURES.length })
}

export async function runContextBench(): Promise<void> {
  for (const fixture of CONTEXT_BENCH_FIXTURES) await runContextFixture(fixture)
  logResult("CALDRIMO_CTX_BENCH_DONE", { total: CONTEXT_BENCH_FIXTURES.length })
}

function logHarnessMetrics(metrics: GenerationMetrics) {
  const { requestId, ttftMs, tokens, tokensPerSecond, cancelled } = metrics
  log.info(
    `CALDRIMO_LOCAL_AI_METRICS requestId=${requestId} ttftMs=${ttftMs} tokens=${tokens} tokensPerSecond=${tokensPerSecond} cancelled=${cancelled}`,
  )
}

/** One answer that goes through all states of the inference store. */
export async function runHarnessGeneration(onText: (text: string) => void): Promise<void> {
  const { dispatch, bumpTokenCount } = useInferenceStore.getState()
  const { prompt, maxTokens } = GENERATION_FIXTURE
  const count = (text: string) => {
    onText(text)
    if (useInferenceStore.getState().context.state === "cancelando") bumpTokenCount()
    else dispatch("token")
  }
  const start = (requestId: string) => dispatch("iniciar", { requestId })
  try {
    const metrics = await generate({ prompt, maxTokens }, count, start)
    dispatch("finalizar", metrics)
    logHarnessMetrics(metrics)
  } catch (error) {
    // A generation that never began has nothing to end.
    if (useInferenceStore.getState().context.state === "idle") throw error
    dispatch("fallar", summarizeHarnessError(error))
  }
}
