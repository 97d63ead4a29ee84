import type { Plugins } from "./phonePlugins"

type Emit = (plugin: string, event: string, data?: unknown) => void

export interface ModelScript {
  /** A download takes twenty steps. */
  stepMs: number
  /** "early": the events of a download come before its call is answered. */
  fate: "arrives" | "early" | "breaks" | "unverifiable"
  tokenMs: number
}

interface Transfer {
  requestId: string
  variant: string
  state: "downloading" | "paused" | "verifying"
  downloadedBytes: string
  totalBytes: string
}

const STEPS = 20
const DISK = "fake-phone-models"
const SIZES: Record<string, number> = {
  ligera: 484_220_160,
  equilibrada: 1_282_439_424,
  grande: 2_497_280_800,
}
const FREE_MEMORY = 3_000_000_000
const FREE_SPACE = 3_200_000_000

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms))
function refuse(code: string): never {
  throw Object.assign(new Error(code), { code })
}

interface Disk {
  installed: { variant: string } | null
  active: Transfer | null
}
const readDisk = (): Disk =>
  JSON.parse(localStorage.getItem(DISK) ?? '{"installed":null,"active":null}')
const writeDisk = (change: Partial<Disk>) =>
  localStorage.setItem(DISK, JSON.stringify({ ...readDisk(), ...change }))

/** The phone's language models: their downloads, its check of itself, and one that speaks. */
export function modelPlugins(emit: Emit, script: ModelScript): Plugins {
  let loaded: string | null = null
  return {
    LocalAiModels: downloads(emit, script),
    Llama: llama(emit, script, {
      read: () => loaded,
      write: (variant) => {
        loaded = variant
      },
    }),
    DevicePreflight: {
      check({ minAvailMemBytes, minFreeSpaceBytes }: Record<string, string>) {
        const { installed } = readDisk()
        const measured = {
          avail_mem: [minAvailMemBytes, FREE_MEMORY - (loaded ? 2 * SIZES[loaded]! : 0)],
          free_space: [minFreeSpaceBytes, FREE_SPACE - (installed ? SIZES[installed.variant]! : 0)],
        }
        const [memory, space] = [measured.avail_mem[1], measured.free_space[1]]
        return {
          snapshot: {
            deviceModel: "SM-A528B",
            availMemBytes: String(memory),
            usableSpaceBytes: String(space),
            supportedAbis: "arm64-v8a,armeabi-v7a",
          },
          failures: Object.entries(measured)
            .filter(([, [required, actual]]) => Number(actual) < Number(required))
            .map(([requirement, [required, actual]]) => ({
              requirement,
              required: String(required),
              actual: String(actual),
            })),
        }
      },
    },
  }
}

function downloads(emit: Emit, script: ModelScript): Plugins[string] {
  let requests = 0
  const status = () => {
    const { installed, active } = readDisk()
    const state = active?.state ?? (installed ? "installed" : "not_installed")
    return { state, manifestVersion: "1", installed, active, errorCode: null }
  }
  const catalog = () => ({
    variants: Object.entries(SIZES).map(([variant, size]) => ({
      variant,
      sizeBytes: String(size),
    })),
  })
  const activeOf = (requestId: string) => {
    const { active } = readDisk()
    if (!active || active.requestId !== requestId) return refuse("UNKNOWN_REQUEST")
    return active
  }

  async function transfer(started: Transfer) {
    const { requestId, variant, totalBytes } = started
    const tell = (state: string, errorCode?: string) =>
      emit("LocalAiModels", "modelState", { state, requestId, variant, errorCode })
    const isGoing = () => {
      const { active } = readDisk()
      return active?.requestId === requestId && active.state !== "paused"
    }
    tell("downloading")
    const step = Number(totalBytes) / STEPS
    let bytes = Number(started.downloadedBytes)
    while (bytes < Number(totalBytes)) {
      if (script.fate !== "early") await pause(script.stepMs)
      if (!isGoing()) return
      if (script.fate === "breaks" && bytes > Number(totalBytes) / 4) {
        writeDisk({ active: null })
        return tell("error", "DOWNLOAD_FAILED")
      }
      bytes = Math.min(Number(totalBytes), Math.round(bytes + step))
      const downloadedBytes = String(bytes)
      writeDisk({ active: { ...started, downloadedBytes } })
      emit("LocalAiModels", "modelProgress", { requestId, variant, downloadedBytes, totalBytes })
    }
    writeDisk({ active: { ...started, state: "verifying", downloadedBytes: totalBytes } })
    tell("verifying")
    if (script.fate !== "early") await pause(2 * script.stepMs)
    if (!isGoing()) return
    if (script.fate === "unverifiable") {
      writeDisk({ active: null })
      return tell("error", "VERIFY_FAILED")
    }
    writeDisk({ installed: { variant }, active: null })
    tell("installed")
  }

  async function begin(variant: string, downloadedBytes: string) {
    if (navigator.onLine === false) refuse("NETWORK_UNAVAILABLE")
    requests += 1
    const requestId = `${Date.now()}-${requests}`
    const totalBytes = String(SIZES[variant])
    const started = {
      requestId,
      variant,
      state: "downloading",
      downloadedBytes,
      totalBytes,
    } as const
    writeDisk({ active: started })
    const running = transfer(started)
    if (script.fate === "early") {
      await running
      await pause(1)
    }
    return { requestId }
  }

  return {
    status,
    catalog,
    refreshManifest: catalog,
    startDownload: ({ variant }) => begin(variant, "0"),
    pause({ requestId }) {
      const active = activeOf(requestId)
      writeDisk({ active: { ...active, state: "paused" } })
      const { variant } = active
      emit("LocalAiModels", "modelState", { state: "paused", requestId, variant })
    },
    resume({ variant }) {
      const { active } = readDisk()
      return begin(variant, active && active.variant === variant ? active.downloadedBytes : "0")
    },
    cancel({ requestId }) {
      const { variant } = activeOf(requestId)
      writeDisk({ active: null })
      emit("LocalAiModels", "modelState", { state: status().state, requestId, variant })
    },
    delete({ variant }) {
      writeDisk({ installed: null, active: null })
      const freedBytes = String(SIZES[variant])
      return { absent: true, withinTolerance: true, leftovers: [], freedBytes }
    },
  }
}

const ANSWERS: [RegExp, string][] = [
  [
    /humid|vpd|damp|wet/i,
    "Humid air slows the leaves down and invites mould. Raise the exhaust a little at lights off, and keep the difference between leaf and air within **0.8 to 1.2 kPa**.",
  ],
  [
    /co2|co₂|carbon/i,
    "Plants use extra CO₂ only under strong light. Around **900 ppm** is plenty; close the valve an hour before the lights go off.",
  ],
  [
    /./s,
    "I run on this phone and can't look anything up. Check temperature, humidity and air movement first: most troubles of a tent begin with one of the three.",
  ],
]

function llama(
  emit: Emit,
  script: ModelScript,
  memory: { read(): string | null; write(variant: string | null): void },
): Plugins[string] {
  let generations = 0
  let generating: { requestId: string; isCancelled: boolean } | null = null

  async function speak(own: NonNullable<typeof generating>, prompt: string, maxTokens: number) {
    const { requestId } = own
    const question = /"input":"(.*?)","/.exec(prompt)?.[1] ?? prompt
    const words = ANSWERS.find(([about]) => about.test(question))![1].split(/(?<= )/)
    const startedAt = Date.now()
    let tokens = 0
    await pause(6 * script.tokenMs)
    const ttftMs = Date.now() - startedAt
    for (const text of words.slice(0, maxTokens)) {
      if (own.isCancelled) break
      emit("Llama", "token", { requestId, text })
      tokens += 1
      await pause(script.tokenMs)
    }
    // The runtime needs a moment to notice that it was stopped.
    if (own.isCancelled) await pause(3 * script.tokenMs)
    generating = null
    const tokensPerSecond = tokens / ((Date.now() - startedAt) / 1000)
    const metrics = { ttftMs, tokens, tokensPerSecond, cancelled: own.isCancelled }
    emit("Llama", "done", { requestId, ...metrics })
  }

  return {
    async load({ variant, contextTokens }) {
      if (readDisk().installed?.variant !== variant) refuse("NO_MODEL")
      await pause(20 * script.tokenMs)
      memory.write(variant)
      return {
        variant,
        configuredContextTokens: contextTokens,
        maxSafeContextTokens: contextTokens,
      }
    },
    generate({ prompt, maxTokens }) {
      if (!memory.read()) refuse("NO_MODEL")
      if (generating) refuse("BUSY")
      generations += 1
      generating = { requestId: `generation-${generations}`, isCancelled: false }
      void speak(generating, prompt, maxTokens)
      return { requestId: generating.requestId }
    },
    cancel({ requestId }) {
      if (generating?.requestId !== requestId) refuse("UNKNOWN_REQUEST")
      generating!.isCancelled = true
    },
    unload() {
      generating = null
      memory.write(null)
    },
    status() {
      nameAssistant()
      const variant = memory.read()
      return {
        loaded: variant !== null,
        variant,
        modelBytes: variant ? SIZES[variant] : 0,
        generating: generating !== null,
        configuredContextTokens: variant ? 4096 : 0,
      }
    },
  }
}

/** The app has no screen yet in which its on-device assistant gets a name, and needs one. */
function nameAssistant() {
  const session = JSON.parse(localStorage.getItem("caldrimo-auth-storage") ?? "{}")
  const installation = localStorage.getItem("caldrimo-local-ai-installation-id")
  const user = session.state?.user
  if (!user || !installation) return
  const key = `caldrimo-local-assistant-profile:${user.tenant_id}:${user.id}:${installation}`
  localStorage.setItem(key, JSON.stringify({ assistantName: "Salvia" }))
}
