import { getAuthTokenFromStorage, isHttpError } from "@/core/http"
import { logger } from "@/core/log"
import { isLikelyJwt, normalizeAuthToken, useAuthStore } from "@/core/session"
import { i18n } from "@/i18n"
import { isClaimed } from "./model/provisionStatus"
import { getProvisionStatus, postClaimDevice } from "./service"

export type ClaimResult = { success: true } | { success: false; errorMessage: string }

const failed = (errorMessage: string): ClaimResult => ({ success: false, errorMessage })

export async function claimDevice(sessionId: string, pairingCode: string): Promise<ClaimResult> {
  const { token: current, logout } = useAuthStore.getState()
  const token = normalizeAuthToken(current || getAuthTokenFromStorage())
  if (!token) return failed(i18n.t("provisioning.claim.no_token"))
  if (!isLikelyJwt(token)) {
    logout()
    return failed(i18n.t("provisioning.claim.invalid_token"))
  }
  try {
    await postClaimDevice(sessionId, pairingCode)
    logger.info("[Provisioning] claim-device ok")
    return { success: true }
  } catch (error) {
    const answer = isHttpError(error) ? error.response : undefined
    // The phone has only just changed its network: an answer gets lost more easily than a request.
    // The controller's own network is gone by now, so a repeated set-up couldn't mend it.
    if (!answer && isClaimed(await getProvisionStatus(pairingCode))) return { success: true }
    const detail = answer?.data?.detail
    const reason = error instanceof Error ? error.message : String(error)
    logger.error("[Provisioning] claim failed", { status: answer?.status, detail, reason })
    if (answer?.status === 401) return failed(i18n.t("provisioning.claim.session_closed"))
    if (!answer) return failed(i18n.t("provisioning.service_unreachable"))
    return failed(typeof detail === "string" && detail ? detail : i18n.t("provisioning.link_error"))
  }
}
