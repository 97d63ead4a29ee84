/*
 * Plays whole sessions against the controller, with fakes for the shell, the receiver, the files
 * and the account. `open` builds and mounts a controller and hands back the levers: `emit` speaks
 * as the shell, `changeAccount` as the login, and `until` waits for a phase. The tests concentrate
 * on answers that arrive in an awkward order, such as an event during a running call. Restart
 * notices go through `localStorage`, which is the one thing that controllers of the same test
 * share.
 */
import { beforeEach, expect, it, vi } from "vitest"
import { sha256Hex } from "@/core/digest"
import {
  type LanReceiverEvent,
  type LanReceiverStatus,
  LanRequestError,
  ReceiverError,
} from "@/lancopy/desktopLink"
import type { LanReceiveDeps } from "@/lancopy/receiver"
import { createReceiverController } from "./receiverController"

const PREVIEW = { domains: [{ domain: "areas" }] }
const STATUS: LanReceiverStatus = {
  available: true,
  reconciling: false,
  networks: { candidates: [], defaultAddress: null },
  blocked: null,
  lastApplied: null,
  boot: null,
  undoable: [],
}
const NOTICE = "caldrimo-lan-receive-notice"

/**
 * `status` overrides single fields of the idle status, and `pluginChanges` replaces or adds whole
 * methods of the fake shell.
 */
function open(status: Partial<LanReceiverStatus> = {}, pluginChanges: object = {}) {
  // Does nothing until `mount` subscribes; `onEvent` then puts the controller's listener here.
  let emit = (_event: LanReceiverEvent) => {}
  const lan = {
    status: vi.fn(async () => ({ ...STATUS, ...status })),
    start: vi.fn(async () => ({ qrTtlMs: 1 })),
    stop: vi.fn(async () => {}),
    acceptSas: async () => {},
    reconcile: async () => ({ tasks: [] }),
    onEvent(listener: typeof emit) {
      emit = listener
      return () => {}
    },
    ...pluginChanges,
  }
  const receiver = {
    preview: vi.fn(async () => PREVIEW),
    prepare: vi.fn(async (_domains: string[], _options: { signal: AbortSignal }) => [
      { lostLabels: [] as object[] },
    ]),
    discard: vi.fn(async () => {}),
    apply: vi.fn(async () => ({ confirmed: true })),
    undo: vi.fn(async () => ({ confirmed: true })),
  }
  const files = { remove: vi.fn(async () => {}) }
  let changeAccount = () => {}
  const controller = createReceiverController({
    lan,
    receiver,
    files,
    capabilities: () => ({ areas: {} }),
    accountId: () => "u1",
    persist: async () => true,
    watchAccount(listener: () => void) {
      changeAccount = listener
      return () => {}
    },
  } as unknown as LanReceiveDeps)
  // Mounting at once connects both listeners before a test gets hold of them. The status still
  // loads asynchronously, so the phase is "loading" when `open` returns.
  const leave = controller.mount()
  // Retries until the phase fits and resolves with that view, so a test can check the fields of
  // the very state it waited for.
  const until = (phase: string) =>
    vi.waitFor(() => {
      const view = controller.view.getState()
      expect(view.phase).toBe(phase)
      return view
    })
  return {
    controller,
    lan,
    receiver,
    files,
    leave,
    until,
    emit: (event: LanReceiverEvent) => emit(event),
    changeAccount: () => changeAccount(),
    async toPrepared() {
      // Without this wait the status could arrive after the event, and showing "idle" would end
      // the stay in which the preview loads.
      await until("idle")
      emit({ type: "state", state: "received" })
      await until("received")
      await controller.prepare()
      await until("prepared")
    },
  }
}

// A notice left by one test would otherwise appear as `pending` in the next.
beforeEach(() => localStorage.clear())

it("leads from the code to a restart, and leaves word for the next start", async () => {
  const { controller, until, emit } = open()
  await until("idle")
  await controller.start()
  await until("waiting")
  emit({ type: "paired", sas: "12 34 56", device: "Phone", desktop: { warnings: [] } })
  expect(await until("comparing")).toMatchObject({ sas: "123456", warnings: [] })
  await controller.acceptSas()
  // Accepting only marks the comparison as being decided; it is this event that moves the view on.
  emit({ type: "state", state: "accepted" })
  await until("receiving")
  emit({ type: "state", state: "received" })
  expect(await until("received")).toMatchObject({ selected: ["areas"], mode: "add" })
  await controller.prepare()
  await controller.apply()
  expect(await until("applying")).toEqual({ phase: "applying", action: "apply" })
  const notice = JSON.parse(localStorage.getItem(NOTICE)!)
  expect(notice).toMatchObject({ action: "apply", aborted: false })

  // A second controller stands for the next start. It takes the notice out of storage, so the
  // third one finds none.
  expect(await open().until("idle")).toMatchObject({ pending: notice })
  expect(await open().until("idle")).toMatchObject({ pending: null })
})

it.each([
  ["for good", new LanRequestError("CHECK_FAILED", ""), "failed"],
  ["until the restart", new LanRequestError("APPLY_FAILED", ""), "applying"],
])(
  "shows that applying failed %s, also after the shell said that it applies",
  async (_, error, phase) => {
    const { controller, receiver, emit, until, toPrepared } = open()
    await toPrepared()
    // The event comes before the error and ends the stay, so `apply` can't rely on its signal to
    // decide whether the error still matters.
    receiver.apply.mockImplementation(async () => {
      emit({ type: "state", state: "applying" })
      throw error
    })
    await controller.apply()
    expect(await until(phase)).toMatchObject({ error })
  },
)

it("keeps what is prepared when the user declines, and when the phone has merely gone", async () => {
  const { controller, receiver, emit, until, toPrepared } = open()
  await toPrepared()
  receiver.apply.mockResolvedValue({ confirmed: false })
  await controller.apply()
  // What is prepared no longer needs the phone, so "failed" leaves it alone. "cancelled" below is
  // a decision of the phone and does end it.
  emit({ type: "state", state: "failed" })
  expect(await until("prepared")).toMatchObject({ confirming: false, error: null })
  expect(receiver.discard).not.toHaveBeenCalled()
  emit({ type: "state", state: "cancelled", reason: "BY_PHONE" })
  await until("ended")
  expect(receiver.discard).toHaveBeenCalledOnce()
})

it("discards again when a preparation ends that the phone had cancelled", async () => {
  const { controller, receiver, emit, until } = open()
  await until("idle")
  emit({ type: "state", state: "received" })
  await until("received")
  // Holds the preparation open until the test calls it, which leaves room for the phone's
  // cancellation in between.
  let finish = () => {}
  receiver.prepare.mockImplementation(
    () =>
      new Promise((resolve) => {
        finish = () => resolve([{ lostLabels: [] }])
      }),
  )
  // The first discard is asked while the preparation still runs and gets refused; only the second,
  // after the preparation has ended, can succeed.
  receiver.discard.mockRejectedValueOnce(new ReceiverError("BUSY", ""))
  const preparing = controller.prepare()
  emit({ type: "state", state: "cancelled", reason: "BY_PHONE" })
  expect(receiver.prepare.mock.calls[0]![1].signal.aborted).toBe(true)
  finish()
  await preparing
  await until("ended")
  expect(receiver.discard).toHaveBeenCalledTimes(2)
})

it("goes back to the preview, without an error, when the user cancels a preparation", async () => {
  const { controller, receiver, emit, until } = open()
  await until("idle")
  emit({ type: "state", state: "received" })
  await until("received")
  receiver.prepare.mockImplementation(async () => {
    // Cancelling inside the fake makes sure that the preparation is under way. The error that
    // follows is the expected answer to it, not something to show.
    controller.cancelPrepare()
    throw new ReceiverError("CANCELLED", "")
  })
  await controller.prepare()
  expect(await until("received")).toMatchObject({ error: null })
})

it("starts over when another account signs in", async () => {
  const { lan, receiver, until, toPrepared, changeAccount } = open()
  await toPrepared()
  changeAccount()
  await until("idle")
  // Exactly one call each shows that the reset in `followAccount` did the work and that returning
  // to "idle" adds no further one.
  expect(receiver.discard).toHaveBeenCalledOnce()
  expect(lan.stop).toHaveBeenCalledOnce()
})

it("lets only the account of the last copy undo it", async () => {
  for (const [user, isOwn] of [
    ["u1", true],
    ["u2", false],
  ] as const) {
    // The status holds the SHA-256 of the account id, so the fake has to hash it in the same way
    // for "u1" to match.
    const domains = [{ name: "areas", account: await sha256Hex(user) }]
    const lastApplied = { kind: "apply" as const, session: "s", appliedAt: "2026", domains }
    const { until } = open({ undoable: ["areas"], lastApplied })
    expect(await until("idle")).toMatchObject({
      undoHere: isOwn ? ["areas"] : [],
      foreignAreas: !isOwn,
    })
  }
})

it("deletes leftover photos of copies and nothing else", async () => {
  const photo = "areas/11111111-1111-4111-8111-111111111111/bg-abcdef012345.jpg"
  // Session "a" holds only a path of the expected form. Session "b" mixes in a path without a
  // proper id, which must neither be deleted nor let that session be reported as cleaned.
  const tasks = [
    { session: "a", domain: "areas", paths: [photo] },
    { session: "b", domain: "areas", paths: ["areas/somebody/bg.jpg", photo] },
  ]
  const cleanupMedia = vi.fn(async () => {})
  const { controller, files, lan, until } = open(
    { reconciling: true },
    { reconcile: async () => ({ tasks }), cleanupMedia },
  )
  // The fake status says `reconciling` every time, so the second look after the cleaning counts as
  // a failure.
  await vi.waitFor(() =>
    expect(controller.view.getState()).toMatchObject({ cleaning: false, cleanupFailed: true }),
  )
  expect(files.remove.mock.calls).toEqual([[photo], [photo]])
  expect(cleanupMedia.mock.calls).toEqual([["a", "areas"]])
  await controller.start()
  await until("idle")
  // A failed cleanup blocks a new session, so `start` must return without reaching the shell.
  expect(lan.start).not.toHaveBeenCalled()
})
