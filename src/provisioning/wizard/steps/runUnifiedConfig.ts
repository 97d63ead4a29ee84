import { toast } from "sonner"
import { logger } from "@/core/log"
import { i18n } from "@/i18n"
import {
  ControllerRefusal,
  caBundleText,
  DEFAULT_SSID_PREFIX,
  deviceAccessPointSsid,
  getDeviceHealth,
  pushBootstrapCa,
  sendDeviceNetworkConfig,
  startDeviceProvisioning,
  WifiBind,
} from "@/provisioning/accessPoint"
import type { CaSource } from "../caSource"
import type { ProvisioningConfig } from "../model/wizardState"

interface UnifiedConfig {
  deviceMac: string
  ssid: string
  password: string
  ssidPrefix?: string
  certificates: CaSource
  /** Fires when the user leaves in the middle. */
  signal: AbortSignal
}

type Result = { success: true; config: ProvisioningConfig } | { success: false }

// One notice that changes its text: six in a row would cover the form. It waits for the result, which
// would be lost in a notice that is just going away.
const NOTICE = { id: "provisioning-config", duration: Number.POSITIVE_INFINITY }
const RESULT = { ...NOTICE, duration: undefined }

class StepFailure extends Error {}

/** Gives the controller the home network and the certificates, and takes its pairing code. */
export async function runUnifiedConfig(options: UnifiedConfig): Promise<Result> {
  const { deviceMac, ssid, password, certificates, signal } = options
  const { ssidPrefix = DEFAULT_SSID_PREFIX } = options
  const call = { timeoutMs: 10_000, signal }

  async function step<Answer>(failureLog: string, notice: string, run: () => Promise<Answer>) {
    signal.throwIfAborted()
    try {
      return await run()
    } catch (error) {
      if (!signal.aborted) logger.error(`[UnifiedConfig] ${failureLog}`, error)
      throw new StepFailure(notice)
    }
  }

  try {
    const networkBound = await bindToController(deviceAccessPointSsid(deviceMac, ssidPrefix))
    signal.throwIfAborted()

    logger.info("[UnifiedConfig] Verificando conectividad con ESP32...")
    toast.info(i18n.t("provisioning.config.connecting"), NOTICE)
    const unreachable = i18n.t("provisioning.config.connect_failed", { ssid: ssidPrefix })
    await step("Health check failed:", unreachable, () => getDeviceHealth(call))

    logger.info("[UnifiedConfig] Obteniendo pairing_code...")
    toast.info(i18n.t("provisioning.config.getting_code"), NOTICE)
    const pairingCode = await step(
      "provision-start failed:",
      i18n.t("provisioning.config.code_error"),
      async () => {
        const { pairing_code } = await startDeviceProvisioning(call)
        if (!pairing_code) throw new Error("No pairing_code received")
        return pairing_code
      },
    )

    toast.info(i18n.t("provisioning.config.certs"), NOTICE)
    await sendCertificates(certificates, signal)

    toast.info(i18n.t("provisioning.config.sending"), NOTICE)
    const isConfirmed = await step("config failed:", i18n.t("provisioning.config.send_error"), () =>
      sendNetwork({ ssid, pass: password }, call),
    )
    signal.throwIfAborted()
    if (isConfirmed) toast.success(i18n.t("provisioning.config.sent"), RESULT)
    else toast.dismiss(NOTICE.id)
    return { success: true, config: { ssid, pairingCode, networkBound } }
  } catch (error) {
    if (signal.aborted) toast.dismiss(NOTICE.id)
    else if (error instanceof StepFailure) toast.error(error.message, RESULT)
    else {
      logger.error("[UnifiedConfig] Unexpected error:", error)
      toast.error(i18n.t("provisioning.config.unexpected"), RESULT)
    }
    return { success: false }
  } finally {
    await WifiBind.disconnect().catch(() => {})
  }
}

/**
 * Some controllers restart before they have answered, and their own network is gone then. Whether
 * this one has joined the other network shows when it registers.
 */
async function sendNetwork(...request: Parameters<typeof sendDeviceNetworkConfig>) {
  try {
    await sendDeviceNetworkConfig(...request)
    return true
  } catch (error) {
    if (error instanceof ControllerRefusal) throw error
    logger.warn("[UnifiedConfig] config unanswered:", error)
    return false
  }
}

/** Not fatal: the user may have joined the network by hand. */
async function bindToController(ssid: string): Promise<boolean> {
  logger.info("[UnifiedConfig] Binding network traffic to ESP32 WiFi...")
  toast.info(i18n.t("provisioning.config.linking"), NOTICE)
  try {
    const { connected, networkBound, error } = await WifiBind.connectToWifi({ ssid })
    if (!connected) throw new Error(error || "Failed to bind network")
    return networkBound === true
  } catch (error) {
    logger.warn("[UnifiedConfig] nativeNetwork failed (may be in web mode):", error)
    return false
  }
}

/** Not fatal: a controller that has been online before still knows them. */
async function sendCertificates(certificates: CaSource, signal: AbortSignal) {
  try {
    const text = caBundleText(await certificates.latest(signal))
    if (text) await pushBootstrapCa(text, { timeoutMs: 10_000, signal })
  } catch (error) {
    const reason = error instanceof Error ? error.message : String(error)
    if (!signal.aborted) {
      logger.warn("[UnifiedConfig] Bootstrap CA push failed (non-fatal):", reason)
    }
  }
}
