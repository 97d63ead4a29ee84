import { runAccountBound } from "../claim/accountBound"
import { type FlowCore, NO_CLAIM, signedInUserId } from "../flowCore"
import { confirmedOnly, initialSnapshot } from "../model/flowSnapshot"
import { OWNED_BY_OTHER } from "../model/messages"
import { ProvisioningV3 } from "../plugins"

/** The user shows the controller's label, or types what is printed on it. */
export async function identify(flow: FlowCore, read: "requestQr" | "requestCodeEntry") {
  const isCurrent = flow.begin()
  const { sessionId, state } = flow
  state.ownedByOther = false
  try {
    const released = await flow.leaveController()
    if (!isCurrent()) return
    if (!released) throw new Error("WIFI_RELEASE_REQUIRED")
    const { id, env } = await ProvisioningV3[read]({ sessionId })
    if (!isCurrent()) return
    const ownership = await fetchUnitOwnership(sessionId)
    if (!isCurrent()) return

    Object.assign(state, NO_CLAIM, {
      unit: { id, env },
      ownedByOther: ownership === "OWNED_BY_OTHER",
    })
    const { entryImageUrl } = flow.view.getState().snapshot.data
    const { revision: _, ...fresh } = initialSnapshot(sessionId, entryImageUrl)
    flow.patch({
      ...fresh,
      device: { id, label: id, visual: "velkor" },
      phase: "device",
      confirmed: confirmedOnly("identified"),
    })
    if (state.ownedByOther) flow.fail(new Error(OWNED_BY_OTHER))
  } catch (error) {
    if (isCurrent()) flow.fail(error)
  }
}

/** Not knowing is no reason to stop: the claim decides. */
async function fetchUnitOwnership(sessionId: string): Promise<string | null> {
  const accountId = signedInUserId()
  if (!accountId) return null
  const answer = await runAccountBound(accountId, (token) =>
    ProvisioningV3.checkUnitOwnership({ sessionId, token }),
  ).catch(() => null)
  return answer?.status ?? null
}
