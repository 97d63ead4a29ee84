/*
 * Renders the receiving card in states that are hard to reach by hand, with fixed data in place of
 * a shell and a phone. Each entry of `previews` passes one hand-built view through `shown`, which
 * hands it to the step component together with a controller that does nothing. The views share
 * `STATUS` and `PREVIEW`, so a change to either shows up in several entries.
 */
import { type LanReceiverStatus, LanRequestError, ReceiverError } from "@/lancopy/desktopLink"
import type { LanPreview } from "@/lancopy/merge"
import { ReceiverStep } from "./LanReceiveSection"
import { ReceiveCard } from "./ReceiveCard"
import type { ReceiverView, ViewOf } from "./receiverView"

const nothing = async () => {}
/**
 * It has to offer whatever the step component may call. As nothing here changes the view, a click
 * leaves the preview as it is.
 */
const controller = {
  start: nothing,
  acceptSas: nothing,
  rejectSas: nothing,
  cancel: nothing,
  select: () => {},
  setMode: () => {},
  prepare: nothing,
  cancelPrepare: () => {},
  discard: nothing,
  apply: nothing,
  undo: nothing,
  reset: nothing,
}

/**
 * Two candidate addresses and a block are set at once, so that the choice of network and the
 * reason for waiting appear in the same view.
 */
const STATUS: LanReceiverStatus = {
  available: true,
  reconciling: false,
  networks: {
    candidates: [
      { name: "wlan0", address: "192.168.1.20" },
      { name: "eth0", address: "10.0.0.7" },
    ],
    defaultAddress: "192.168.1.20",
  },
  blocked: "SPATIAL_3D_OPEN",
  lastApplied: { kind: "apply", session: "s", appliedAt: "2026-03-01T08:00:00Z", domains: [] },
  boot: null,
  undoable: ["areas"],
}

/**
 * Leftovers that could not be deleted and an aborted notice come together here. `undoHere` is
 * empty although the status lists "areas" as undoable, which is what `undoOwnership` returns when
 * the last copy belongs to another account.
 */
const IDLE: ViewOf<"idle"> = {
  phase: "idle",
  status: STATUS,
  error: null,
  cleaning: false,
  cleanupFailed: true,
  confirming: false,
  pending: { action: "apply", startedAt: Date.now(), aborted: true },
  undoHere: [],
  foreignAreas: true,
}

const room = (name: string, index: number) => ({ id: String(index), name })

/**
 * Fifteen replaced rooms and one very long name try out how lists and lines cope with much text.
 * Two of the counts are zero, and the lost label refers to the first replaced room by the same id,
 * "0".
 */
const PREVIEW: LanPreview = {
  sessionId: "s",
  source: { app: "1.0.0", platform: "android" },
  createdAt: "2026-03-01T08:00:00Z",
  warnings: ["LOW_BATTERY"],
  domains: [
    {
      domain: "areas",
      schema: 8,
      counts: {
        rooms: 15,
        room_devices: 22,
        room_files: 9,
        aliases: 0,
        room_object_labels: 41,
        room_label_counters: 6,
        room_connections: 12,
        room_my_list: 0,
      },
      replaced: [...Array(15).keys()].map((index) => room(`Propagation shelf ${index + 1}`, index)),
      added: [room("The long room behind the workshop where the mother plants overwinter", 20)],
      onlyOnDesktop: [room("Veranda", 21)],
      missingBackgrounds: [room("Cellar", 22)],
      droppedScene: { labels: 2, connections: 1 },
      lostLabels: [{ room: room("Propagation shelf 1", 0), label: "Lamp 3" }],
      compared: true,
    },
  ],
}

/**
 * `persistent: false` means that the host was asked and gave no promise, unlike null, which means
 * that nobody asked.
 */
const RECEIVED: ViewOf<"received"> = {
  phase: "received",
  preview: PREVIEW,
  selected: ["areas"],
  mode: "replace",
  persistent: false,
  error: new ReceiverError("HASH_MISMATCH", ""),
}

const shown = (view: ReceiverView) => (
  <ReceiveCard text="">
    <ReceiverStep view={view} controller={controller} />
  </ReceiveCard>
)

/**
 * The keys are the captions of the previews. The 999,960 bytes sit just below a megabyte, where
 * rounding has to change the unit, and APPLY_FAILED is an error with which the view stays at
 * "applying".
 */
export const previews = {
  "Held up by leftovers and the 3D editor, last copy of another account": shown(IDLE),
  "Waiting for the phone": shown({
    phase: "waiting",
    started: {
      qrSvg: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path d="M1 1h3v3H1zM5 5h3v3H5z"/></svg>`,
      qrTtlMs: 4000,
      interface: "wlan0",
      ip: "192.168.1.20",
      port: 47_800,
      prefix: 24,
    },
  }),
  "Receiving photos": shown({ phase: "receiving", files: 3, totalFiles: 10, bytes: 999_960 }),
  "A copy that changes much": shown(RECEIVED),
  "Names that would be lost": shown({
    phase: "prepared",
    preview: PREVIEW,
    domains: ["areas"],
    mode: "add",
    confirming: true,
    error: null,
    lostLabels: PREVIEW.domains[0]!.lostLabels,
  }),
  "The restart will finish it": shown({
    phase: "applying",
    action: "apply",
    error: new LanRequestError("APPLY_FAILED", ""),
  }),
  "A failure": shown({ phase: "failed", error: new LanRequestError("BAD_JOURNAL", "") }),
}
