/*
 * Derives from a snapshot what the scene shows and allows: the stage, the form step, the possible
 * taps and the notice. It is computed afresh from each input and keeps no state, so the same
 * snapshot gives the same view wherever the story has come to.
 */
import type { SceneInterruption, TargetLinkSnapshot } from "./snapshot"

export type TargetLinkStage =
  | "SEARCH"
  | "DETECTED"
  | "LOCAL_CONNECTING"
  | "LOCAL_OK"
  | "NETWORK_SEARCHING"
  | "FORM_ALLOWED"
  | "ROUTER_CONNECTING"
  | "ROUTER_CONFIRMED"
  | "SERVER_CONNECTING"
  | "SERVER_CONFIRMED"
  | "ERROR"
  | "CANCELLED"

export interface SceneView extends TargetLinkSnapshot {
  stage: TargetLinkStage
  /** 0 name, 1 area, 2 notifications. */
  formStep: 0 | 1 | 2
  allowForms: boolean
  /** What the user may tap in the picture. */
  actions: { identity: boolean; device: boolean }
  notice: SceneInterruption | null
}

const FORM_PHASES = ["name", "area", "notifications"]

function stageOf({ interruption, phase, confirmed }: TargetLinkSnapshot): TargetLinkStage {
  // An interruption hides the phase's own stage, so code that needs to know where it happened must
  // look at interruption.phase.
  if (interruption) return interruption.kind === "failure" ? "ERROR" : "CANCELLED"
  switch (phase) {
    case "identification":
      return "SEARCH"
    case "device":
      return "DETECTED"
    case "pairing":
      return confirmed.paired ? "LOCAL_OK" : "LOCAL_CONNECTING"
    case "networks":
      return "NETWORK_SEARCHING"
    case "wifi":
      return "FORM_ALLOWED"
    case "router":
      return confirmed.routerConnected ? "ROUTER_CONFIRMED" : "ROUTER_CONNECTING"
    case "added":
      return "SERVER_CONFIRMED"
    // The form steps count as connecting to the server for as long as its confirmation is missing.
    default:
      return confirmed.serverConfirmed ? "SERVER_CONFIRMED" : "SERVER_CONNECTING"
  }
}

export function sceneViewOf(input: TargetLinkSnapshot): SceneView {
  const { phase, confirmed } = input
  const notice = input.interruption ?? null
  // After a local failure without a retry, a tap on the device is allowed again; with canRetry it
  // is withheld.
  const lostDevice = notice?.kind === "failure" && notice.phase === "local" && !notice.canRetry
  return {
    ...input,
    stage: stageOf(input),
    formStep: Math.max(0, FORM_PHASES.indexOf(phase)) as 0 | 1 | 2,
    allowForms: FORM_PHASES.includes(phase) && confirmed.serverConfirmed,
    actions: {
      // Who can try again isn't asked to begin anew.
      identity: phase === "identification" && !notice?.canRetry,
      device:
        (phase === "device" && !notice) ||
        (lostDevice && (phase === "device" || phase === "pairing")),
    },
    notice,
  }
}

export const isComplete = ({ phase, confirmed, interruption }: TargetLinkSnapshot) =>
  phase === "added" && confirmed.added && !interruption
