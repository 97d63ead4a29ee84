import { i18n } from "@/i18n"
import { isClaimed, UNANSWERED } from "./model/provisionStatus"
import {
  checkBackendReachable,
  getDeviceStatusByMac,
  getProvisionDiagnostic,
  getProvisionStatus,
} from "./service"
import { wait } from "./wait"

interface Failed {
  success: false
  message: string
  /** Asking again won't help: the controller has to be set up once more. */
  needsSetUp: boolean
}

type Outcome<Found extends object = object> = ({ success: true; message?: string } & Found) | Failed

const failed = (message: string, needsSetUp = false): Failed => ({
  success: false,
  message,
  needsSetUp,
})

export async function waitForBackend(
  signal: AbortSignal,
  { maxRetries = 30, delayMs = 2000 } = {},
): Promise<Outcome> {
  for (let index = 0; index < maxRetries && !signal.aborted; index++) {
    if (await checkBackendReachable()) return { success: true }
    await wait(delayMs, signal)
  }
  return failed(i18n.t("provisioning.no_internet"))
}

/** Without a session the controller is claimed already: only the answer to that was lost. */
export async function pollProvisionStatus(
  pairingCode: string,
  signal: AbortSignal,
  onProgress: (index: number) => void,
  { maxRetries = 30, delayMs = 2000, missingThreshold = 10 } = {},
): Promise<Outcome<{ sessionId: string | null }>> {
  let missing = 0
  let isAnswered = false
  for (let index = 0; index < maxRetries && !signal.aborted; index++) {
    const answer = await getProvisionStatus(pairingCode)
    const { provisioned, session_id, error } = answer
    isAnswered = answer !== UNANSWERED
    if (provisioned) {
      if (!session_id && !isClaimed(answer)) return failed(i18n.t("provisioning.no_session_id"))
      const message = i18n.t("provisioning.steps.registered_ok")
      return { success: true, sessionId: session_id ?? null, message }
    }
    if (error === "session_expired") {
      return failed(i18n.t("provisioning.steps.pairing_expired"), true)
    }
    missing = session_id || error ? 0 : missing + 1
    if (missing >= missingThreshold) {
      return isAnswered
        ? failed(i18n.t("provisioning.pairing_not_found", { code: pairingCode }), true)
        : failed(i18n.t("provisioning.service_unreachable"))
    }
    if (!signal.aborted) onProgress(index)
    await wait(delayMs, signal)
  }
  const diagnosis = signal.aborted
    ? undefined
    : await getProvisionDiagnostic(pairingCode).catch(() => undefined)
  const reason = isAnswered ? "steps.not_registered" : "service_unreachable"
  return failed(diagnosis ?? i18n.t(`provisioning.${reason}`), isAnswered)
}

export async function pollDeviceOnline(
  mac: string,
  signal: AbortSignal,
  onProgress: (index: number, found: boolean) => void,
  { maxRetries = 60, delayMs = 5000 } = {},
): Promise<Outcome<{ deviceId: string }>> {
  for (let index = 0; index < maxRetries && !signal.aborted; index++) {
    const { found, online, serial, macAddress } = await getDeviceStatusByMac(mac)
    if (found && online) return { success: true, deviceId: serial ?? macAddress ?? mac }
    if (!signal.aborted) onProgress(index, found)
    await wait(delayMs, signal)
  }
  const last = signal.aborted ? undefined : await getDeviceStatusByMac(mac)
  if (!last?.found) {
    const reason = last?.isUnanswered ? "service_unreachable" : "steps.not_connected_timeout"
    return failed(i18n.t(`provisioning.${reason}`))
  }
  const message = i18n.t("provisioning.steps.configured_wait")
  return { success: true, deviceId: last.serial ?? last.macAddress ?? mac, message }
}
