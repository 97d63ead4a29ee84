/*
 * Runs whole turns through runLocalTurnLogged with a scripted generate in place of the model. What
 * a turn leaves behind is checked in local storage, in the lease store and in the run log.
 * beforeEach empties the storage and then gives Ana a profile and an authorization, without which
 * her turns would be refused. The run log lives in module memory and isn't emptied between tests,
 * so they look at its last entry.
 */
import { beforeEach, expect, it, vi } from "vitest"
import { buildToolCatalog, type HistoryMessage } from "@/assistant/context/tools"
import {
  clearLocalAiAuthorization,
  setLocalAiAuthorization,
} from "@/assistant/onDevice/consent/testing"
import { useAiWorkLeaseStore } from "@/assistant/onDevice/workLease"
import { type LocalTurnArgs, runLocalTurnLogged } from "./localTurn"
import { selectLocalHistory } from "./model/localHistory"
import { readRunLog } from "./runLog"

const ANA = { tenantId: "greenhouse", userId: "ana" }
const catalog = await buildToolCatalog({ version: "1", tools: [] })
const journal = () => localStorage.getItem("caldrimo-local-ai-turn-journal")

beforeEach(() => {
  localStorage.clear()
  localStorage.setItem(
    "caldrimo-local-assistant-profile:greenhouse:ana:phone",
    JSON.stringify({ assistantName: "Salvia" }),
  )
  setLocalAiAuthorization(ANA, "2026-01-01T00:00:00Z")
})

/**
 * Starts a turn and returns at once, so a test can act while it runs. A change replaces a whole
 * field and isn't merged into it: a new request must bring all its parts. Only the default
 * generate fills prompts.
 */
function ask(change: Partial<LocalTurnArgs<string>> = {}) {
  const prompts: string[] = []
  const args: LocalTurnArgs<string> = {
    identity: { ...ANA, deviceId: "phone" },
    request: {
      ...ANA,
      conversationId: "c",
      turnId: "t",
      requestId: "r",
      locale: "en",
      policyVersion: "1",
      input: "Too humid?",
    },
    uiContext: {
      ...ANA,
      tab: "overview",
      route: "/",
      selectedEntity: null,
      timeRange: null,
      effectivePermissions: [],
    },
    catalog,
    now: "2026-01-01T00:00:00Z",
    budget: {
      variant: "equilibrada",
      systemTokens: 0,
      catalogTokens: 0,
      uiContextTokens: 0,
      historyTokens: 0,
      inputTokens: 0,
      outputReserveTokens: 512,
      marginTokens: 128,
    },
    policy: { allowed: true },
    generate: async ({ effectivePrompt }) => {
      prompts.push(effectivePrompt)
      return "Yes."
    },
    ...change,
  }
  return { result: runLocalTurnLogged(args), prompts, args }
}

it("notes an answer while it is written, and holds the model as long", async () => {
  const generate = async () => {
    expect(journal()).toContain('"turnId":"t"')
    expect(useAiWorkLeaseStore.getState().active).toMatchObject({ type: "chat" })
    return "Yes."
  }
  expect(await ask({ generate }).result).toEqual({ ok: true, value: "Yes." })
  expect(journal()).toBe("[]")
  expect(useAiWorkLeaseStore.getState().active).toBeNull()
  expect(readRunLog().at(-1)).toMatchObject({ outcome: "OK", errorCode: null })
})

it("stops writing when the user withdraws the authorization", async () => {
  const generate: LocalTurnArgs<string>["generate"] = async (_, { signal }) => {
    // The turn's subscription aborts the signal within this call. The text returned next is
    // discarded, because generateUnderLimits looks at the signal again after generate has ended.
    clearLocalAiAuthorization(ANA)
    return signal.aborted ? "Stopped." : "Still writing."
  }
  expect(await ask({ generate }).result).toEqual({ ok: false, code: "CANCELLED" })
})

it("refuses before it takes the model or writes anything down", async () => {
  // One whole turn comes first, so the journal already holds an emptied list, which the refusals
  // must leave as it is.
  const { args, result } = ask()
  await result
  const ben = { ...ANA, userId: "ben", deviceId: "phone" }
  const large = { ...args.budget, variant: "grande" } as const
  // Ben fails because the request still names Ana, the tablet because the profile was stored for
  // the phone. An input of 4,000 bytes exceeds the 3,456 that remain of 4,096 after 512 for the
  // answer and 128 of margin, even without history.
  const refusals: [Partial<LocalTurnArgs<string>>, string][] = [
    [{ identity: ben }, "POLICY_DENIED"],
    [{ identity: { ...ANA, deviceId: "tablet" } }, "LOCAL_ASSISTANT_PROFILE_REQUIRED"],
    [{ budget: large }, "CONTEXT_BUDGET_EXCEEDED"],
    [{ request: { ...args.request, input: "x".repeat(4000) } }, "CONTEXT_BUDGET_EXCEEDED"],
    [{ policy: { allowed: false, reason: "USER_DISABLED" } }, "POLICY_DENIED"],
  ]
  for (const [change, code] of refusals) {
    expect(await ask(change).result).toEqual({ ok: false, code })
    expect(readRunLog().at(-1)).toMatchObject({ outcome: "ERROR", errorCode: code })
  }
  expect(journal()).toBe("[]")
  localStorage.removeItem("caldrimo-local-ai-authorization:greenhouse:ana")
  expect(await ask().result).toMatchObject({ code: "LOCAL_AUTHORIZATION_REQUIRED" })
})

it("lets one question wait for no other", async () => {
  let finish = (_: string) => {}
  const first = ask({
    generate: () =>
      new Promise((resolve) => {
        finish = resolve
      }),
  })
  expect(await ask().result).toEqual({ ok: false, code: "BUSY" })
  finish("Yes.")
  expect(await first.result).toMatchObject({ ok: true })
})

it("keeps as much of the newest conversation as the model can bear", async () => {
  // Each é takes two bytes, so the twenty newest messages need over 6,000 bytes and have to be cut
  // to fit 3,456.
  const history: HistoryMessage[] = Array.from({ length: 30 }, (_, index) => ({
    role: index % 2 ? "assistant" : "user",
    content: `${index}:${"é".repeat(150)}`,
  }))
  const { result, prompts } = ask({ history })
  await result
  const bytes = new TextEncoder().encode(prompts[0]).length
  expect(bytes).toBeLessThanOrEqual(4096 - 512 - 128)
  // Another character within a message adds only two bytes, so a gap this small shows that the
  // search went up to the limit.
  expect(bytes).toBeGreaterThan(4096 - 512 - 128 - 10)
  expect(prompts[0]).toContain("29:é")
  // The opening quote keeps "10:é" and "20:é" from matching.
  expect(prompts[0]).not.toContain('"0:é')
})

it("stops with the caller and through the lease", async () => {
  const untilStopped: LocalTurnArgs<string>["generate"] = (_, { signal }) =>
    new Promise((resolve) => {
      // A signal that was aborted beforehand fires no event, so it is checked as well.
      if (signal.aborted) resolve("")
      signal.addEventListener("abort", () => resolve(""))
    })
  const cancelled = { ok: false, code: "CANCELLED" }
  expect(await ask({ generate: untilStopped, signal: AbortSignal.abort() }).result).toEqual(
    cancelled,
  )
  const { result } = ask({ generate: untilStopped })
  await vi.waitFor(() => expect(useAiWorkLeaseStore.getState().active).not.toBeNull())
  expect(await useAiWorkLeaseStore.getState().cancelActive()).toBe(true)
  expect(await result).toEqual(cancelled)
})

it("remembers only what was said on this device", () => {
  const said = selectLocalHistory([
    { role: "user", content: "A" },
    { role: "assistant", content: "from the service", provider: "cloud" },
    { role: "user", content: "never answered" },
    { role: "user", content: "B" },
    { role: "assistant", content: "from here", provider: "local" },
  ])
  // "A" is followed by a cloud answer and "never answered" by another question, so both go; "B"
  // stays because the local answer comes right after it.
  expect(said.map(({ content }) => content)).toEqual(["B", "from here"])
})
