/*
 * Drives the receiving of a copy as one store of views, changed by user calls, shell events and
 * account changes. A view listed in `RESETTING` also aborts the current stay, and async work looks
 * at the signal it took at its start to learn that its answer comes too late. User operations that
 * wait for the shell or the receiver run through `exclusively`; events and account changes cut in
 * at any moment, so after an `await` the phase may be another one. `mount` has to come first,
 * since it subscribes to the shell and loads the status that leads to "idle".
 */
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
  /** Ends with what the user sees it for: whatever comes back after that is too late. */
  let stay = new AbortController()
  let busy = false
  let pending: LanReceiveNotice | null = null
  // Kept outside the view because `start` learns it, while the view that shows it comes only once
  // the preview is loaded.
  let persistent: boolean | null = null

  // Gives the current view only if it is in the given phase. Ask again after an `await`, since an
  // event may have replaced the view meanwhile.
  const at = <Phase extends ReceiverView["phase"]>(phase: Phase): ViewOf<Phase> | null => {
    const current = view.getState()
    return current.phase === phase ? (current as ViewOf<Phase>) : null
  }

  function endStay(): void {
    stay.abort()
    stay = new AbortController()
  }

  function show(next: ReceiverView): void {
    // Aborting comes before the new view is set, so whoever reacts to that view already finds a
    // fresh stay.
    if (RESETTING.includes(next.phase)) endStay()
    // `true` replaces the state instead of merging it; otherwise fields of the previous phase
    // would linger.
    view.setState(next, true)
  }

  const discardQuietly = () => receiver.discard().catch(() => undefined)
  const stopQuietly = () => lan.stop().catch(() => undefined)

  /** One operation of the user at a time; another one asked meanwhile is ignored. */
  async function exclusively(operation: () => Promise<void>): Promise<void> {
    if (busy) return
    busy = true
    // Taken before the operation runs, so an error that arrives after its stay has ended doesn't
    // cover the newer view.
    const { signal } = stay
    try {
      await operation()
    } catch (error) {
      if (!signal.aborted) show({ phase: "failed", error })
    } finally {
      busy = false
    }
  }

  async function refresh(error: unknown = null): Promise<void> {
    let { signal } = stay
    try {
      const status = await lan.status()
      if (!status.available) {
        if (!signal.aborted) show({ phase: "unavailable" })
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
      // The status and the hashing of the account id both take time, in which the user may have
      // left or moved on.
      if (signal.aborted) return
      show(idle)
      if (!status.reconciling) return
      // Showing "idle" has just ended the stay this call began in. With the old signal, the result
      // of the cleaning would never be shown.
      signal = stay.signal
      await cleanLeftovers(lan, files)
      const cleaned = await lan.status()
      if (signal.aborted) return
      // The shell has the last word: if it still reports leftovers after the cleaning, the cleanup
      // failed and `start` stays closed.
      show({ ...idle, status: cleaned, cleaning: false, cleanupFailed: cleaned.reconciling })
    } catch (failure) {
      if (!signal.aborted) show({ phase: "failed", error: failure })
    }
  }

  async function loadPreview(): Promise<void> {
    const { signal } = stay
    try {
      const preview = await receiver.preview(signal)
      if (signal.aborted) return
      const selected = preview.domains.map(({ domain }) => domain)
      show({ phase: "received", preview, selected, mode: "add", persistent, error: null })
    } catch (error) {
      if (!signal.aborted) show({ phase: "failed", error })
    }
  }

  function follow(event: LanReceiverEvent): void {
    // Read before the event changes the view, because the discard below depends on the phase that
    // is being left.
    const { phase } = view.getState()
    const next = viewAfterEvent(event, phase)
    if (next) show(next)
    if (event.type !== "state") return
    // This event brings no view of its own; the phase changes once the preview has been read.
    if (event.state === "received") void loadPreview()
    if (event.state === "cancelled" && (phase === "preparing" || phase === "prepared")) {
      void discardQuietly()
    }
  }

  async function followAccount(): Promise<void> {
    const { phase } = view.getState()
    // In these phases no session is open that belongs to the old account. "idle" still needs a
    // refresh, as what may be undone depends on who is signed in.
    if (RESETTING.includes(phase)) {
      if (phase === "idle") await refresh()
      return
    }
    // Comes first, so that answers still under way for the old account are dropped while the
    // session is taken down.
    endStay()
    await discardQuietly()
    await stopQuietly()
    await refresh()
  }

  async function start(address?: string): Promise<void> {
    const capabilities = deps.capabilities()
    if (!capabilities.areas) {
      return refresh(new ReceiverError("NOTHING_TO_RECEIVE", "Áreas no está disponible"))
    }
    // Starting again means that the news of the last restart has been seen.
    pending = null
    show({ phase: "starting" })
    const { signal } = stay
    try {
      persistent = await deps.persist().catch(() => false)
      const info = await lan.start(capabilities, address)
      // The user left while the server was opening, so nobody else would close it.
      if (signal.aborted) await stopQuietly()
      // A phone may have paired before the answer came.
      else if (at("starting")) show({ phase: "waiting", started: info })
    } catch (error) {
      // Not refused: the server may be open, and would be in the way of the next try.
      if (!(error instanceof LanRequestError)) await stopQuietly()
      if (!signal.aborted) await refresh(error)
    }
  }

  async function prepare(from: ViewOf<"received">): Promise<void> {
    const { preview, selected, mode } = from
    const { signal } = stay
    show({ phase: "preparing", progress: null })
    try {
      const results = await receiver.prepare(selected, {
        mode,
        signal,
        onProgress: (progress) => {
          if (!signal.aborted) show({ phase: "preparing", progress })
        },
      })
      // The preparation may finish although it was cancelled, and its result must then not be
      // offered.
      if (signal.aborted) {
        // A discard that was asked while this ran was refused.
        await discardQuietly()
        // Still "preparing" means that the user cancelled, which leads back to the choice. If the
        // phone cancelled, "ended" is already showing and stays.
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
      // Asks for the phase and not for the signal: `cancelPrepare` aborts the signal, yet the view
      // has to go back to the choice.
      if (at("preparing")) show({ ...from, error: isCancelled ? null : error })
    }
  }

  async function apply(prepared: ViewOf<"prepared">): Promise<void> {
    const asking = { ...prepared, confirming: true, error: null }
    show(asking)
    const startedAt = Date.now()
    const { signal } = stay
    try {
      const { confirmed } = await receiver.apply()
      // The signal isn't consulted here, since the shell's own "applying" event may have ended the
      // stay during the call.
      if (confirmed) {
        leaveNotice({ action: "apply", startedAt, aborted: false })
        show({ phase: "applying", action: "apply" })
      } else if (!signal.aborted) show({ ...asking, confirming: false })
      else await discardQuietly()
    } catch (error) {
      // With such an error the restart finishes the work, so the notice is left just as after a
      // success.
      if (isRetryableLanError(error)) {
        leaveNotice({ action: "apply", startedAt, aborted: wasAborted(error) })
        show({ phase: "applying", action: "apply", error })
      } else if (!signal.aborted) show({ ...asking, confirming: false, error })
      else {
        await discardQuietly()
        // The shell had said that it applies the copy, and no restart will come.
        if (at("applying")) show({ phase: "failed", error })
      }
    }
  }

  async function undo(idle: ViewOf<"idle">): Promise<void> {
    show({ ...idle, confirming: true, error: null })
    // Undoing an undo is a redo. Only the notice makes this difference; the view says "undo" for
    // both.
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
    // A refusal by the shell doesn't hinder the reset; any other error goes up to `exclusively`
    // and is shown as a failure.
    await lan.stop().catch((error) => {
      if (!(error instanceof LanRequestError)) throw error
    })
    await refresh()
  }

  async function decide(answer: () => Promise<void>): Promise<void> {
    const comparing = at("comparing")
    // `deciding` stays set after the answer has been sent, so a second click can't send another
    // before an event changes the view.
    if (!comparing || comparing.deciding) return
    show({ ...comparing, deciding: true })
    await answer()
  }

  return {
    view,

    mount(): () => void {
      // Taking the notice removes it from storage. `??=` keeps one that this controller already
      // holds if it is mounted again.
      pending ??= takeNotice()
      const stopEvents = lan.onEvent(follow)
      const stopAccount = deps.watchAccount(() => void followAccount())
      void refresh()
      return () => {
        stopEvents()
        stopAccount()
        endStay()
        // While a copy is being applied, what is prepared must survive leaving the page. Otherwise
        // the discard goes first and the server is stopped after it.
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
        // The view isn't changed here; it follows the state event of the shell.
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
    cancelPrepare(): void {
      // Runs outside `exclusively`, because the preparation it cancels holds that lock and the
      // call would be ignored.
      if (at("preparing")) endStay()
    },
    discard: () =>
      exclusively(async () => {
        const prepared = at("prepared")
        if (!prepared) return
        const { signal } = stay
        // An error here goes up to `exclusively`; the choice comes back only after the discard has
        // succeeded.
        await receiver.discard()
        if (signal.aborted) return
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
        // In these phases something is still on its way, and a reset would pull the session from
        // under it.
        if (!["loading", "starting", "applying", "preparing"].includes(phase)) await reset()
      }),
  }
}

const wasAborted = (error: unknown) =>
  error instanceof LanRequestError && error.reason === "ABORTED"
