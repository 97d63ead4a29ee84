/*
 * Keeps what the screen shows of a copy in a zustand store and lets one run go at a time. `start`
 * has `copy` load the dependencies and create the flow, whose events `viewAfter` turns into views,
 * and then shows the end view that `copy` returns. The shared `running` holds the current run, and
 * its `cancelledAt` keeps late events from replacing the "cancelling" view.
 */
import { createStore } from "zustand"
import type { LanDomain } from "@/lancopy/desktopLink"
import {
  createLanSenderFlow,
  type LanSenderFlow,
  type SenderEvent,
  type SenderResult,
} from "./flow"
import type { LanSenderDeps } from "./senderDeps"
import { logSenderWarning, SenderError, type SkippedDomains } from "./senderError"

export type SenderView =
  | { phase: "idle" }
  | { phase: "scanning" }
  | {
      phase: "comparing"
      sas: string
      desktopName: string
      sending: LanDomain[]
      skipped: SkippedDomains
      confirmed: boolean
    }
  | { phase: "preparing" }
  | { phase: "sending"; sent: number; total: number }
  | { phase: "waiting" }
  | { phase: "cancelling" }
  | { phase: "done"; result: SenderResult }
  | { phase: "failed"; error: SenderError }
  | { phase: "cancelled"; whileWaiting?: boolean }

/**
 * `flow` is null while the dependencies load; a cancel in that time only sets `cancelledAt`, which
 * `copy` checks before it creates the flow.
 */
interface Run {
  flow: LanSenderFlow | null
  cancelledAt: SenderView["phase"] | null
}

export type SenderController = ReturnType<typeof createSenderController>

export function createSenderController(loadDeps: () => Promise<LanSenderDeps>) {
  const view = createStore<SenderView>()(() => ({ phase: "idle" }))
  // Replaces the state instead of merging, or `sas` from "comparing" would linger in "preparing".
  const show = (next: SenderView) => view.setState(next, true)
  let running: Run | null = null
  let gone = false

  // Failures of the loading and of the flow come back as an end view. `start` clears `running`
  // only after this resolves, so a rejection would block later starts.
  async function copy(run: Run, selection: { areas: boolean }): Promise<SenderView> {
    let deps: LanSenderDeps
    try {
      deps = await loadDeps()
    } catch (error) {
      logSenderWarning("no se pudieron armar las dependencias de la copia", error)
      return run.cancelledAt ? { phase: "cancelled" } : failed(new SenderError("UNEXPECTED"))
    }
    if (run.cancelledAt) return { phase: "cancelled" }
    run.flow = createLanSenderFlow(deps, selection, (event) => {
      if (!run.cancelledAt) show(viewAfter(event, view.getState()))
    })
    try {
      return { phase: "done", result: await run.flow.result }
    } catch (error) {
      if (!(error instanceof SenderError)) {
        logSenderWarning("la copia acabó con un error que no es del emisor", error)
        return failed(new SenderError("UNEXPECTED"))
      }
      return error.code === "CANCELLED_LOCALLY"
        ? { phase: "cancelled", whileWaiting: run.cancelledAt === "waiting" }
        : failed(error)
    }
  }

  function cancel(): void {
    if (!running || running.cancelledAt) return
    // Read before "cancelling" is shown, or `whileWaiting` could never become true.
    running.cancelledAt = view.getState().phase
    if (!gone) show({ phase: "cancelling" })
    running.flow?.cancel()
  }

  return {
    view,
    cancel,
    async start(selection: { areas: boolean }): Promise<void> {
      if (running) return
      running = { flow: null, cancelledAt: null }
      show({ phase: "scanning" })
      const end = await copy(running, selection)
      // Cleared before the end view is shown, so that a subscriber reacting to it can already
      // start or reset.
      running = null
      if (!gone) show(end)
    },
    confirmCode: () => running?.flow?.confirmCode(),
    declineCode: () => running?.flow?.declineCode(),
    reset(): void {
      if (!running) show({ phase: "idle" })
    },
    /** Leaving the screen ends a copy under way. */
    mount(): () => void {
      gone = false
      return () => {
        gone = true
        cancel()
      }
    },
  }
}

function viewAfter(event: SenderEvent, current: SenderView): SenderView {
  switch (event.type) {
    case "comparing": {
      const { sas, sending, skipped, desktop } = event
      return {
        phase: "comparing",
        sas,
        desktopName: desktop.name,
        sending,
        skipped,
        confirmed: false,
      }
    }
    case "code-confirmed":
      // Outside "comparing" there is nothing to mark as confirmed, so the view stays.
      return current.phase === "comparing" ? { ...current, confirmed: true } : current
    case "sending":
      return { phase: "sending", sent: event.sent, total: event.total }
    default:
      // The remaining events carry no data and are named like their phases. An event with data
      // needs its own case.
      return { phase: event.type }
  }
}

const failed = (error: SenderError): SenderView => ({ phase: "failed", error })
