import { createStore } from "zustand"
import {
  isRetryableLanError,
  type LanReceiverEvent,
  LanRequestError,
  ReceiverError,
} from "@/lancopy/desktopLink"
import type { MergeMode } from "@/lancopy/merge"
import type { LanReceiveDeps } from "@/lancopy/receiver"
import { cleanLeftovers } from "./leftovers"
import { RESETTING, type ReceiverView, type ViewOf, viewAfterEvent } from "./receiverView"
import { type LanReceiveNotice, leaveNotice, takeNotice } from "./restartNotice"
import { undoOwnership } from "./undoOwnership"

export type ReceiverController = ReturnType<typeof createReceiverController>

/** Brings together what the user asks, what the shell tells, and what is still on its way. */
export function createReceiverController(deps: LanReceiveDeps) {
  const { lan, receiver, files } = deps
  const view = createStore<ReceiverView>()(() => ({ phase: "loading" }))
  let generation = 0
  let busy = false
  let gone = false
  let pending: LanReceiveNotice | null = null
  let persistent: boolean | null = null
  let preparation: AbortController | null = null

  const at = <Phase extends ReceiverView["phase"]>(phase: Phase): ViewOf<Phase> | null => {
    const current = view.getState()
    return current.phase === phase ? (current as ViewOf<Phase>) : null
  }

  function show(next: ReceiverView): void {
    if (RESETTING.includes(next.phase)) generation += 1
    view.setState(next, true)
  }

  const discardQuietly = () => receiver.discard().catch(() => undefined)
  const stopQuietly = () => lan.stop().catch(() => undefined)

  /** One operation of the user at a time; another one asked meanwhile is ignored. */
  async function exclusively(operation: () => Promise<void>): Promise<void> {
    if (busy) return
    busy = true
    const started = generation
    try {
      await operation()
    } catch (error) {
      if (generation === started) show({ phase: "failed", error })
    } finally {
      busy = false
    }
  }

  async function refresh(error: unknown = null): Promise<void> {
    let started = generation
    try {
      const status = await lan.status()
      if (!status.available) {
        if (generation === started) show({ phase: "unavailable" })
        return
      }
      const idle: ViewOf<"idle"> = {
        phase: "idle",
        status,
        error,
        cleaning: status.reconciling,
        cleanupFailed: false,
        confirming: false,
        pending,
        ...(await undoOwnership(status, deps.accountId())),
      }
      if (generation !== started) return
      show(idle)
      if (!status.reconciling) return
      started = generation
      await cleanLeftovers(lan, files)
      const cleaned = await lan.status()
      if (generation !== started) return
      show({ ...idle, status: cleaned, cleaning: false, cleanupFailed: cleaned.reconciling })
    } catch (failure) {
      if (generation === started) show({ phase: "failed", error: failure })
    }
  }

  async function loadPreview(): Promise<void> {
    const started = generation
    try {
      const preview = await receiver.preview()
      if (generation !== started) return
      const selected = preview.domains.map(({ domain }) => domain)
      show({ phase: "received", preview, selected, mode: "add", persistent, error: null })
    } catch (error) {
      if (generation === started) show({ phase: "failed", error })
    }
  }

  function follow(event: LanReceiverEvent): void {
    const { phase } = view.getState()
    const next = viewAfterEvent(event, phase)
    if (next) show(next)
    if (event.type !== "state") return
    if (event.state === "received") void loadPreview()
    if (event.state === "cancelled" && (phase === "preparing" || phase === "prepared")) {
      preparation?.abort()
      void discardQuietly()
    }
  }

  async function followAccount(): Promise<void> {
    const { phase } = view.getState()
    if (RESETTING.includes(phase)) {
      if (phase === "idle") await refresh()
      return
    }
    preparation?.abort()
    await discardQuietly()
    await stopQuietly()
    await refresh()
  }

  async function start(address?: string): Promise<void> {
    const capabilities = deps.capabilities()
    if (!capabilities.areas) {
      return refresh(new ReceiverError("NOTHING_TO_RECEIVE", "Áreas no está disponible"))
    }
    pending = null
    show({ phase: "starting" })
    const started = generation
    try {
      persistent = await deps.persist().catch(() => false)
      const info = await lan.start(capabilities, address)
      if (gone || generation !== started) await stopQuietly()
      // A phone may have paired before the answer came.
      else if (at("starting")) show({ phase: "waiting", started: info })
    } catch (error) {
      if (generation === started) await refresh(error)
    }
  }

  async function prepare(from: ViewOf<"received">): Promise<void> {
    const { preview, selected, mode } = from
    const own = new AbortController()
    preparation = own
    show({ phase: "preparing", progress: null })
    try {
      const results = await receiver.prepare(selected, {
        mode,
        signal: own.signal,
        onProgress: (progress) => {
          if (at("preparing")) show({ phase: "preparing", progress })
        },
      })
      // A discard that was asked while this ran was refused.
      if (!at("preparing") || own.signal.aborted) {
        await discardQuietly()
        if (at("preparing")) show({ ...from, error: null })
        return
      }
      const lostLabels = results.flatMap((result) => result.lostLabels)
      show({
        phase: "prepared",
        preview,
        domains: selected,
        mode,
        confirming: false,
        error: null,
        lostLabels,
      })
    } catch (error) {
      const isCancelled = error instanceof ReceiverError && error.code === "CANCELLED"
      if (at("preparing")) show({ ...from, error: isCancelled ? null : error })
    }
  }

  async function apply(prepared: ViewOf<"prepared">): Promise<void> {
    const asking = { ...prepared, confirming: true, error: null }
    show(asking)
    const startedAt = Date.now()
    const isStillAsking = () => view.getState() === asking
    try {
      const { confirmed } = await receiver.apply()
      if (confirmed) {
        leaveNotice({ action: "apply", startedAt, aborted: false })
        show({ phase: "applying", action: "apply" })
      } else if (isStillAsking()) show({ ...asking, confirming: false })
      else await discardQuietly()
    } catch (error) {
      if (isRetryableLanError(error)) {
        leaveNotice({ action: "apply", startedAt, aborted: wasAborted(error) })
        show({ phase: "applying", action: "apply", error })
      } else if (isStillAsking()) show({ ...asking, confirming: false, error })
      else {
        await discardQuietly()
        // The shell had said that it applies the copy, and no restart will come.
        if (at("applying")) show({ phase: "failed", error })
      }
    }
  }

  async function undo(idle: ViewOf<"idle">): Promise<void> {
    show({ ...idle, confirming: true, error: null })
    const action = idle.status.lastApplied?.kind === "undo" ? "redo" : "undo"
    const startedAt = Date.now()
    try {
      const { confirmed } = await receiver.undo(idle.undoHere)
      if (!confirmed) return refresh()
      leaveNotice({ action, startedAt, aborted: false })
      show({ phase: "applying", action: "undo" })
    } catch (error) {
      if (!isRetryableLanError(error)) return refresh(error)
      leaveNotice({ action, startedAt, aborted: wasAborted(error) })
      show({ phase: "applying", action: "undo", error })
    }
  }

  async function reset(): Promise<void> {
    await discardQuietly()
    await lan.stop().catch((error) => {
      if (!(error instanceof LanRequestError)) throw error
    })
    await refresh()
  }

  async function decide(answer: () => Promise<void>): Promise<void> {
    const comparing = at("comparing")
    if (!comparing || comparing.deciding) return
    show({ ...comparing, deciding: true })
    await answer()
  }

  return {
    view,

    mount(): () => void {
      gone = false
      pending ??= takeNotice()
      const stopEvents = lan.onEvent(follow)
      const stopAccount = deps.watchAccount(() => void followAccount())
      void refresh()
      return () => {
        gone = true
        stopEvents()
        stopAccount()
        preparation?.abort()
        if (!at("applying")) void discardQuietly().then(stopQuietly)
      }
    },

    start: (address?: string) =>
      exclusively(async () => {
        const idle = at("idle")
        if (idle && !idle.cleaning && !idle.cleanupFailed) await start(address)
      }),
    acceptSas: () => exclusively(() => decide(lan.acceptSas)),
    rejectSas: () => exclusively(() => decide(lan.rejectSas)),
    cancel: () =>
      exclusively(async () => {
        const { phase } = view.getState()
        if (["waiting", "comparing", "receiving", "received"].includes(phase)) await lan.cancel()
      }),

    select(domain: string, isOn: boolean): void {
      const received = at("received")
      if (!received) return
      const others = received.selected.filter((name) => name !== domain)
      show({ ...received, selected: isOn ? [...others, domain] : others, error: null })
    },
    setMode(mode: MergeMode): void {
      const received = at("received")
      if (received) show({ ...received, mode, error: null })
    },

    prepare: () =>
      exclusively(async () => {
        const received = at("received")
        if (received) await prepare(received)
      }),
    cancelPrepare: () => preparation?.abort(),
    discard: () =>
      exclusively(async () => {
        const prepared = at("prepared")
        if (!prepared) return
        const started = generation
        await receiver.discard()
        if (generation !== started) return
        const { preview, domains, mode } = prepared
        show({ phase: "received", preview, selected: domains, mode, persistent, error: null })
      }),

    apply: () =>
      exclusively(async () => {
        const prepared = at("prepared")
        if (prepared) await apply(prepared)
      }),
    undo: () =>
      exclusively(async () => {
        const idle = at("idle")
        if (idle && idle.undoHere.length > 0) await undo(idle)
      }),
    reset: () =>
      exclusively(async () => {
        const { phase } = view.getState()
        if (!["loading", "starting", "applying", "preparing"].includes(phase)) await reset()
      }),
  }
}

const wasAborted = (error: unknown) =>
  error instanceof LanRequestError && error.reason === "ABORTED"
