/*
 * Runs the app's on-device assistant against a fake phone: downloads of models, the choice of one,
 * its memory and the answers it gives. A fresh phone and fresh modules precede each test, and a
 * test restarts the app by loading the modules again while the phone stays. Tests steer the phone
 * through its fate and step time, replace single plugin methods or emit events themselves, and
 * then read the stores. The maintenance lease tells when the work on a model is over, so many
 * tests wait for it before they look.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest"
import { type FakePhone, installPhone } from "./phone"

/**
 * These are types alone and load nothing; the modules come from the dynamic imports, once a phone
 * is installed.
 */
type Models = typeof import("@/assistant/onDevice/models")
type Engine = typeof import("@/assistant/onDevice/engine")
type Leases = typeof import("@/assistant/onDevice/workLease")

// The first import of the assistant is the slow one. Done here it has a minute, instead of using
// up the time of the first test.
beforeAll(async () => {
  installPhone(async () => undefined)
  await import("@/assistant/onDevice/turn")
}, 60_000)

let phone: FakePhone
let models: Models["useLocalModelStore"]
let engine: Engine
let leases: Leases["useAiWorkLeaseStore"]
let preferences: typeof import("@/core/preferences")["usePreferencesStore"]

/**
 * Reads the state anew on each call, since a state once taken doesn't change and a restart
 * replaces the whole store.
 */
const view = () => models.getState()
const selected = () => preferences.getState().localAiSelectedVariant
/**
 * The lease is given back at the very end of a download, after the status has changed, so waiting
 * for the status alone could be too early.
 */
const isIdle = () => vi.waitFor(() => expect(leases.getState().maintenance).toBeNull())

beforeEach(async () => {
  // Cleared here and not in startApp, so that a restart within a test finds the stored
  // preferences.
  localStorage.clear()
  phone = installPhone(async () => undefined)
  Object.assign(phone.models, { stepMs: 1, tokenMs: 1 })
  await startApp()
})

/** Each start forgets everything but what the phone keeps. */
async function startApp() {
  // Has to come before the imports, which would otherwise return the stores of the previous start.
  vi.resetModules()
  engine = await import("@/assistant/onDevice/engine")
  models = (await import("@/assistant/onDevice/models")).useLocalModelStore
  leases = (await import("@/assistant/onDevice/workLease")).useAiWorkLeaseStore
  preferences = (await import("@/core/preferences")).usePreferencesStore
  preferences.getState().setLocalAiEnabled(true)
  const { DEFAULT_OPERATOR_CONFIG, useOperatorConfigStore } = await import("@/core/operatorConfig")
  const { marketing, features } = DEFAULT_OPERATOR_CONFIG
  // The defaults are copied level by level down to the changed flag, so the shared object stays as
  // it is.
  const local_ai = { ...features.registry.local_ai!, tenantEnabled: true }
  useOperatorConfigStore.getState().setOperatorConfig({
    marketing,
    features: { ...features, registry: { ...features.registry, local_ai } },
  })
  await view().initialize()
}

async function install(variant: "ligera" | "equilibrada" = "ligera") {
  // True says that the download was begun, not that it is done; the two waits below see to that.
  expect(await view().start(variant)).toBe(true)
  await vi.waitFor(() => expect(view().status.installed?.variant).toBe(variant))
  await isIdle()
}

describe("a download", () => {
  it("ends the same when its events come before its call is answered", async () => {
    // With this fate the events of the download arrive before the call that began it returns, when
    // the app can't yet know its request.
    phone.models.fate = "early"
    await install()
    expect(view().status).toMatchObject({ state: "installed", active: null })

    phone.models.fate = "arrives"
    // Slower steps leave time to pause before the download is through.
    phone.models.stepMs = 20
    await view().start("equilibrada")
    await view().pause()
    expect(view().status).toMatchObject({ state: "paused", active: { state: "paused" } })
    // Resuming is a call of its own and can be overtaken by its events in the same way.
    phone.models.fate = "early"
    expect(await view().resume("equilibrada")).toBe(true)
    await isIdle()
    expect(view().status).toMatchObject({
      state: "installed",
      installed: { variant: "equilibrada" },
      active: null,
    })
  })

  it("goes on after a restart of the app", async () => {
    phone.models.stepMs = 20
    await view().start("ligera")
    await view().pause()
    // The modules are new but the phone is the same, so the paused download can be known from the
    // phone alone.
    await startApp()
    expect(view().status.active).toMatchObject({ variant: "ligera", state: "paused" })
    phone.models.stepMs = 1
    expect(await view().resume("ligera")).toBe(true)
    // The lease was lost with the old modules and has to be taken again when the download goes on.
    expect(leases.getState().maintenance).toMatchObject({ operation: "install" })
    await isIdle()
    expect(view().status.installed).toEqual({ variant: "ligera" })
  })

  it("begins and goes on once, however often the button is pressed", async () => {
    phone.models.stepMs = 20
    // The second press comes while the first is still waiting for its answer. It must neither
    // reach the phone nor show up as a block.
    await Promise.all([view().start("ligera"), view().start("ligera")])
    expect(phone.callsOf("LocalAiModels", "startDownload")).toHaveLength(1)
    expect(view().block).toBeNull()
    await view().pause()
    await Promise.all([view().resume("ligera"), view().resume("ligera")])
    expect(phone.callsOf("LocalAiModels", "resume")).toHaveLength(1)
    expect(leases.getState().maintenance).not.toBeNull()
  })

  it("that ends while the phone is looked at again stays ended", async () => {
    phone.models.stepMs = 20
    await view().start("ligera")
    const { check } = phone.plugins.DevicePreflight!
    // Holds the check back until the download has ended, so that initialize is overtaken in the
    // middle. What it had read before must not bring the ended download back.
    phone.plugins.DevicePreflight!.check = async (options) => {
      await isIdle()
      return check!(options)
    }
    // Lets the download finish while the check waits for it.
    phone.models.stepMs = 1
    await view().initialize()
    expect(view().status).toMatchObject({ state: "installed", active: null })
  })

  it("isn't ended by late news of another one", async () => {
    phone.models.stepMs = 20
    await view().start("ligera")
    // The variant is the same as that of the running download, so the request id is all that tells
    // them apart.
    const stranger = { requestId: "old", variant: "ligera" }
    phone.emit("LocalAiModels", "modelProgress", { ...stranger, downloadedBytes: "9" })
    vi.spyOn(console, "error").mockImplementation(() => undefined)
    phone.emit("LocalAiModels", "modelState", { ...stranger, state: "error" })
    expect(view().status).toMatchObject({ state: "downloading" })
    expect(view().status.active?.downloadedBytes).not.toBe("9")
    expect(leases.getState().maintenance).not.toBeNull()
  })

  it("isn't begun without a catalogue, for a disabled model or while the assistant answers", async () => {
    expect(await view().start("grande")).toBe(false)
    expect(view().failure).toEqual({ variant: "grande", code: "PREFLIGHT_BLOCKED" })
    const lease = { type: "chat", owner: "turn", requestId: "1" }
    // This lease stays held to the end of the test. The last start still reports the missing
    // catalogue, which shows that this is looked at before the lease.
    leases.getState().acquire(lease, { allowed: true })
    expect(await view().start("ligera")).toBe(false)
    expect(view().block).toEqual({ code: "AI_BUSY", activeType: "chat" })
    models.setState({ catalog: null })
    expect(await view().start("ligera")).toBe(false)
    expect(view().failure?.code).toBe("MANIFEST_UNAVAILABLE")
    // None of the three refusals got as far as the phone.
    expect(phone.callsOf("LocalAiModels", "startDownload")).toEqual([])
  })
})

it("reads past what the phone reports oddly", async () => {
  const { catalog, status } = phone.plugins.LocalAiModels!
  phone.plugins.LocalAiModels!.catalog = (options) => {
    const { variants } = catalog!(options) as { variants: object[] }
    // One entry is no object and one has an unknown name; both are dropped without harm to the
    // three good ones.
    return { variants: [null, { variant: "huge", sizeBytes: 1 }, ...variants] }
  }
  phone.plugins.LocalAiModels!.status = (options) => ({
    ...(status!(options) as object),
    installed: "ligera",
    active: { variant: "ligera" },
  })
  await view().initialize()
  expect(view().catalog?.variants.map(({ variant }) => variant)).toEqual([
    "ligera",
    "equilibrada",
    "grande",
  ])
  expect(view().status).toMatchObject({ installed: null, active: null })

  phone.plugins.LocalAiModels!.status = status!
  vi.spyOn(console, "error").mockImplementation(() => undefined)
  phone.models.stepMs = 20
  await view().start("ligera")
  for (const event of ["modelState", "modelProgress"]) {
    // Two events with three odd contents each make six pieces of news, and the running download
    // must survive them.
    for (const news of [null, "installed", { state: 7 }]) phone.emit("LocalAiModels", event, news)
  }
  expect(view().status).toMatchObject({ state: "downloading", errorCode: null })
  // Ends the download, so that it doesn't run on into the next test.
  await view().cancel()
})

describe("a change of model that comes to nothing", () => {
  beforeEach(() => install())

  it.each([
    ["breaks", "DOWNLOAD_FAILED"],
    ["unverifiable", "VERIFY_FAILED"],
  ] as const)("because it %s leaves the installed one in use", async (fate, code) => {
    phone.models.fate = fate
    await view().start("equilibrada")
    // The choice moves to the new model when its download begins and has to go back once that
    // fails.
    expect(selected()).toBe("equilibrada")
    await isIdle()
    expect(selected()).toBe("ligera")
    expect(view().status.installed).toEqual({ variant: "ligera" })
    expect(view().failure).toEqual({ variant: "equilibrada", code })
  })

  it("because it is cancelled or refused leaves the installed one in use", async () => {
    phone.models.stepMs = 20
    await view().start("equilibrada")
    await view().cancel()
    await isIdle()
    expect(selected()).toBe("ligera")
    // A cancelled download is the user's wish and isn't reported as a failure.
    expect(view().failure).toBeNull()

    // Here the phone refuses before a download exists, so no event will follow and the choice has
    // to be put back by the failed call itself.
    phone.plugins.LocalAiModels!.startDownload = () => {
      throw Object.assign(new Error(), { code: "MOBILE_CONFIRMATION_REQUIRED" })
    }
    expect(await view().start("equilibrada")).toBe(false)
    expect(selected()).toBe("ligera")
    expect(view().failure?.code).toBe("MOBILE_CONFIRMATION_REQUIRED")
    await isIdle()
  })
})

it("gives the memory of a deleted or replaced model back", async () => {
  await install()
  await view().load("ligera")
  expect(await engine.readLoadedVariant()).toBe("ligera")
  // The phone is looked at again while the model is loaded; the memory it takes up must not make
  // it count as incompatible.
  await view().initialize()
  expect(view().compatibility?.get("ligera")?.compatibility.state).toBe("COMPATIBLE")

  await install("equilibrada")
  // The loaded model was replaced on the phone, so it is unloaded, and the new one isn't loaded by
  // itself.
  expect(await engine.readLoadedVariant()).toBeNull()
  await view().load("equilibrada")
  // Removing has to work, and to free the memory, even after the assistant was switched off.
  preferences.getState().setLocalAiEnabled(false)
  expect(await view().remove("equilibrada")).toBe(true)
  expect(await engine.readLoadedVariant()).toBeNull()
  expect(view()).toMatchObject({ loaded: null, status: { installed: null } })
})

it("says so when something of a deleted model is left", async () => {
  await install()
  // The phone calls the model absent and the freed space tolerable, yet a single leftover part is
  // enough for a failure.
  const left = { absent: true, withinTolerance: true, leftovers: ["part-1"], freedBytes: "1" }
  phone.plugins.LocalAiModels!.delete = () => left
  expect(await view().remove("ligera")).toBe(false)
  expect(view()).toMatchObject({ lastDeletion: left, failure: { code: "DELETE_FAILED" } })
  await isIdle()
})

it("shares one subscription among all who follow the downloads", async () => {
  const { addModelStateListener } = await import("@/assistant/onDevice/models/testing")
  const heard: string[] = []
  // Both subscribe at the same moment, before either could find a finished subscription. With one
  // each from the phone, the names would be heard more than once.
  const [one, other] = await Promise.all(
    ["one", "other"].map((name) => addModelStateListener(() => heard.push(name))),
  )
  const tell = () => phone.emit("LocalAiModels", "modelState", { state: "installed" })
  tell()
  expect(heard).toEqual(["one", "other"])
  await one!.remove()
  // Isn't awaited, so the next listener arrives while the last one is leaving. Taking down the
  // shared subscription must not take the new listener with it.
  const removing = other!.remove()
  await addModelStateListener(() => heard.push("next"))
  await removing
  tell()
  expect(heard).toEqual(["one", "other", "next"])
})

describe("an answer", () => {
  beforeEach(async () => {
    await install()
    await view().load("ligera")
  })
  const request = { prompt: "How humid?", maxTokens: 5 }

  async function read(onToken?: (text: string) => void) {
    const texts: string[] = []
    for await (const text of engine.streamLocalGeneration(request)) {
      texts.push(text)
      onToken?.(text)
    }
    return texts.join("")
  }

  it("comes whole and in order, without a word of another one", async () => {
    const { generate } = phone.plugins.Llama!
    // Emits two tokens before the caller knows its request id. The one of this request has to be
    // kept until then and come first; the one of another request must be left out.
    phone.plugins.Llama!.generate = async (options) => {
      const { requestId } = (await generate!(options)) as { requestId: string }
      phone.emit("Llama", "token", { requestId: "other", text: "No! " })
      phone.emit("Llama", "token", { requestId, text: "Early: " })
      return { requestId }
    }
    expect(await read()).toBe("Early: Humid air slows the leaves ")
  })

  it("fails as the runtime does", async () => {
    phone.plugins.Llama!.generate = () => {
      // The timer lets the call return its id first, so the error meets a request that is already
      // known.
      setTimeout(() => phone.emit("Llama", "error", { requestId: "1", code: "OOM" }))
      return { requestId: "1" }
    }
    await expect(read()).rejects.toMatchObject({ name: "LlamaGenerationError", code: "OOM" })
  })

  // 8192 tokens are fine for one model while 4097 are too many for another. Zero and fractions are
  // invalid whatever the model, and "grande" is refused even without a number.
  it.each([
    ["ligera", 8192, null],
    ["equilibrada", 4097, "CONTEXT_TOO_LARGE"],
    ["equilibrada", 0, "CONTEXT_INVALID"],
    ["ligera", 2.5, "CONTEXT_INVALID"],
    ["grande", undefined, "CONTEXT_INVALID"],
  ] as const)("needs a bearable context: %s with %s", async (variant, contextTokens, code) => {
    const loading = engine.localLlamaEngine.load({ variant, contextTokens })
    if (code) await expect(loading).rejects.toMatchObject({ code })
    else await expect(loading).resolves.toMatchObject({ variant })
  })
})
