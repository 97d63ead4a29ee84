/*
 * Defines what the receiving card can show and how an event of the shell changes it.
 * `ReceiverView` is a union told apart by `phase`, so each phase carries just the data it needs.
 * `viewAfterEvent` computes the next view from an event and the current phase without side
 * effects; null leaves the view alone, and loading or discarding is up to the caller. State events
 * go on to `viewAfterState`, where the current phase decides whether they still count.
 */
import type {
  LanReceiverEvent,
  LanReceiverStatus,
  LanSessionState,
  LanStartInfo,
} from "@/lancopy/desktopLink"
import type { LanPreview, LostLabel, MergeMode } from "@/lancopy/merge"
import type { PrepareProgress } from "@/lancopy/receiver"
import type { LanReceiveNotice } from "./restartNotice"

export type ReceiverView =
  | { phase: "loading" }
  | { phase: "unavailable" }
  | {
      phase: "idle"
      status: LanReceiverStatus
      error: unknown
      /**
       * Leftovers of earlier copies are being deleted; no new session can start until that has
       * succeeded.
       */
      cleaning: boolean
      cleanupFailed: boolean
      /** The shell asks the user about an undo. */
      confirming: boolean
      pending: LanReceiveNotice | null
      /** What this account may undo. */
      undoHere: string[]
      foreignAreas: boolean
    }
  | { phase: "failed"; error: unknown }
  | { phase: "starting" }
  | { phase: "waiting"; started: LanStartInfo }
  | { phase: "comparing"; sas: string; device: string; warnings: string[]; deciding: boolean }
  | { phase: "receiving"; files: number; totalFiles: number; bytes: number }
  | ReceivedView
  | { phase: "preparing"; progress: PrepareProgress | null }
  | PreparedView
  | { phase: "applying"; action: "apply" | "undo"; error?: unknown }
  | { phase: "ended"; state: LanSessionState; reason?: string }

export interface ReceivedView {
  phase: "received"
  preview: LanPreview
  selected: string[]
  mode: MergeMode
  /** Whether the host promises to keep stored photos; null: not asked. */
  persistent: boolean | null
  error: unknown
}

/**
 * Carries the preview, the domains and the mode along, so that a discard can rebuild the earlier
 * choice without asking the phone again.
 */
export interface PreparedView {
  phase: "prepared"
  preview: LanPreview
  domains: string[]
  mode: MergeMode
  confirming: boolean
  error: unknown
  lostLabels: LostLabel[]
}

/**
 * Picks the member of the union with this phase; `ViewOf<"idle">`, for example, has `status` and
 * `undoHere`.
 */
export type ViewOf<Phase extends ReceiverView["phase"]> = Extract<ReceiverView, { phase: Phase }>

/** What arrives late doesn't touch a view that one of these has replaced. */
export const RESETTING: readonly ReceiverView["phase"][] = [
  "loading",
  "unavailable",
  "idle",
  "ended",
  "failed",
  "applying",
]

/** Null where the event alone changes nothing. */
export function viewAfterEvent(
  event: LanReceiverEvent,
  current: ReceiverView["phase"],
): ReceiverView | null {
  switch (event.type) {
    case "paired":
      return {
        phase: "comparing",
        sas: event.sas.replace(/\s/g, ""),
        device: event.device,
        warnings: event.desktop.warnings,
        deciding: false,
      }
    case "manifest":
      // Here the total is known for the first time, before any file has arrived.
      return { phase: "receiving", files: 0, totalFiles: event.files, bytes: 0 }
    case "progress": {
      const { files, totalFiles, bytes } = event
      return { phase: "receiving", files, totalFiles, bytes }
    }
    case "stopped":
      return null
    case "state":
      return viewAfterState(event, current)
  }
}

function viewAfterState(
  { state, reason }: Extract<LanReceiverEvent, { type: "state" }>,
  current: ReceiverView["phase"],
): ReceiverView | null {
  switch (state) {
    case "accepted":
      // The manifest may come before this event. If it has already set a total of 10, say, the
      // zeros here would wipe it out.
      return current === "comparing"
        ? { phase: "receiving", files: 0, totalFiles: 0, bytes: 0 }
        : null
    // The preview has to be read before there is anything to show, and the controller does that.
    case "received":
      return null
    case "applying":
      return { phase: "applying", action: "apply" }
    default: {
      // A cancellation ends a prepared copy, while other ends of the session, such as "failed",
      // leave it usable. "applying" outlasts them all, as the restart decides its outcome.
      const keeps = state === "cancelled" ? ["applying"] : ["applying", "prepared", "preparing"]
      return keeps.includes(current) ? null : { phase: "ended", state, reason }
    }
  }
}
