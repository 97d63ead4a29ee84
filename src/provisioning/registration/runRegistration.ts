/*
 * Takes a controller through four stages in turn: restart with a reachable backend, provisioning
 * status, claim, and the online check. The provisioning poll yields the session id that the claim
 * uses, and polling by MAC starts only once the claim is settled. `show` and `fail` share the
 * `stages` snapshot and fall silent when the signal aborts. Expected failures arrive as result
 * objects and end the run early; exceptions end up in the catch.
 */
import { logger } from "@/core/log"
import { i18n } from "@/i18n"
import { claimDevice } from "./claimDevice"
import {
  type FlowStatus,
  type MicroStage,
  type MicroStages,
  PENDING_STAGES,
  type StageId,
} from "./model/stages"
import { pollDeviceOnline, pollProvisionStatus, waitForBackend } from "./polls"
import { wait } from "./wait"

const REBOOT_MS = 5000

interface Registration {
  mac: string
  pairingCode: string
  /** Ends the run; nothing is reported afterwards but a claim on its way. */
  signal: AbortSignal
  onStages(stages: MicroStages): void
  onStatus(status: FlowStatus): void
  /** The controller is in the account from here on, whether or not somebody waits for the rest. */
  onClaimed(): void
  onSuccess(deviceId: string): void
}

/** Follows a configured controller from its restart until it reports as a device of this tenant. */
export async function runRegistration(run: Registration): Promise<void> {
  const { mac, pairingCode, signal } = run
  let stages = PENDING_STAGES

  function show(id: StageId, status: MicroStage["status"], message?: string) {
    if (signal.aborted) return
    // Builds a new object each time, so neither PENDING_STAGES nor a snapshot already handed to
    // onStages changes afterwards.
    stages = { ...stages, [id]: { status, message } }
    run.onStages(stages)
  }
  function fail(id: StageId, message: string, status: FlowStatus = "error") {
    show(id, "error", message)
    if (!signal.aborted) run.onStatus(status)
  }

  run.onStages(stages)
  run.onStatus("running")
  logger.info("[Provisioning] Starting flow. MAC:", mac)
  try {
    const rebooting = i18n.t("provisioning.progress.rebooting")
    show("waitReboot", "running", rebooting)
    await wait(REBOOT_MS, signal)
    const reached = await waitForBackend(signal)
    // Comes before the result is looked at, so that an aborted run ends here whatever the wait
    // returned.
    if (signal.aborted) return
    if (!reached.success) return fail("waitReboot", reached.message)
    show("waitReboot", "success", rebooting)

    show("waitProvision", "running", i18n.t("provisioning.progress.waiting_register"))
    // The attempt number is one above the index: index 0 is shown as 1.
    const registered = await pollProvisionStatus(pairingCode, signal, (index) =>
      show(
        "waitProvision",
        "running",
        i18n.t("provisioning.progress.waiting_register_n", { n: index + 1 }),
      ),
    )
    if (signal.aborted) return
    if (!registered.success) {
      return fail("waitProvision", registered.message, registered.needsSetUp ? "lost" : "error")
    }
    show("waitProvision", "success", registered.message)

    show("claim", "running")
    // Without a session id no claim request is sent, but the run still goes on to onClaimed and
    // the online check.
    if (registered.sessionId) {
      const claimed = await claimDevice(registered.sessionId, pairingCode)
      if (!claimed.success) return fail("claim", claimed.errorMessage)
    }
    // Must stay ahead of the abort check: claimDevice gets no signal, so a claim can succeed after
    // the abort and still has to be reported.
    run.onClaimed()
    if (signal.aborted) return
    show("claim", "success")

    show("verify", "running", i18n.t("provisioning.progress.waiting_connect"))
    const online = await pollDeviceOnline(mac, signal, (index, found) => {
      const key = found ? "device_found" : "searching"
      show("verify", "running", i18n.t(`provisioning.progress.${key}`, { n: index + 1 }))
    })
    if (signal.aborted) return
    if (!online.success) return fail("verify", online.message)
    show("verify", "success", online.message)
    run.onStatus("success")
    run.onSuccess(online.deviceId)
  } catch (error) {
    logger.error("Provisioning error:", error)
    if (!signal.aborted) run.onStatus("error")
  }
}
