/**
 * Defines what passes between the scene and its owner: snapshots go in, intents and transition
 * ends come out. The constant lists are the source of the union types, so a new entry in a list
 * widens its type as well. Events carry session, revision and device, which lets a receiver tell
 * what state they refer to.
 */
export const PHASES = [
  "identification",
  "device",
  "pairing",
  "networks",
  "wifi",
  "router",
  "server",
  "name",
  "area",
  "notifications",
  "added",
] as const

export type Phase = (typeof PHASES)[number]

export const CONFIRMATIONS = [
  "identified",
  "paired",
  "configurationSaved",
  "routerConnected",
  "associated",
  "online",
  "serverConfirmed",
  "added",
] as const

/**
 * Every flag is required, so a snapshot states each confirmation outright, including those that
 * are false.
 */
export type ConfirmedFlags = Record<(typeof CONFIRMATIONS)[number], boolean>

export interface SceneOption {
  id: string
  label: string
  /** For networks; absent counts as true. */
  passwordRequired?: boolean
}

export interface SceneData {
  entryImageUrl: string
  networks: readonly SceneOption[]
  areas: readonly SceneOption[]
  labels: readonly SceneOption[]
  allowSkipArea: boolean
  allowSkipNotifications: boolean
}

/**
 * A set of its own, not a part of Phase: "network" here stands beside "networks" there, and
 * "local" and "form" have no counterpart.
 */
export const INTERRUPTED_PHASES = ["local", "network", "form", "router", "server"] as const

export type InterruptedPhase = (typeof INTERRUPTED_PHASES)[number]

export interface SceneInterruption {
  kind: "failure" | "cancel"
  phase: InterruptedPhase
  message: string
  canRetry: boolean
}

export const SCENE_FORMS = ["code", "wifi", "name", "area", "notifications"] as const

export interface SceneFormError {
  form: (typeof SCENE_FORMS)[number]
  message: string
}

export interface SceneDevice {
  id: string
  label: string
  visual: "velkor"
}

/** Everything the scene is to show. Each update carries a higher revision than the last. */
export interface TargetLinkSnapshot {
  /**
   * TargetLinkHost mounts a new scene when this changes.
   */
  sessionId: string
  /**
   * The input holder refuses an equal or lower number unless the offer is a reset.
   */
  revision: number
  /**
   * Null and absent are treated alike when the input holder compares devices.
   */
  device?: SceneDevice | null
  phase: Phase
  confirmed: ConfirmedFlags
  data: SceneData
  locale: string
  /** Who shows the entry of the printed code; absent: the scene itself. */
  codeEntryMode?: "inline" | "host"
  reducedMotion: boolean
  canCancel?: boolean
  scene?: "classic" | "studio"
  appearance?: "light" | "dark"
  messages?: Readonly<Record<string, string>>
  interruption?: SceneInterruption | null
  formError?: SceneFormError | null
}

export type TargetLinkIntent =
  | { type: "requestQr" | "requestCodeEntry" | "selectDevice" | "retry" | "openDevices" }
  | { type: "submitCode"; code: string }
  | { type: "cancel"; scope: "entry" | "step" }
  | { type: "submitWifi"; networkId: string; password: string }
  | { type: "submitName"; name: string }
  | { type: "submitArea"; areaId: string | null }
  | { type: "submitNotifications"; labelId: string | null }

interface EventContext {
  sessionId: string
  revision: number
  deviceId: string | null
}

export type IntentEvent = EventContext & { kind: "intent"; intent: TargetLinkIntent }

/**
 * Adds the end of a transition, which TargetLinkHost doesn't pass on.
 */
export type TargetLinkEvent =
  IntentEvent | (EventContext & { kind: "transitionEnd"; transition: string })
