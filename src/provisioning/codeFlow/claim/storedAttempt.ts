import type { FlowCore, IsCurrent } from "../flowCore"
import { hasBothIds, type NamedAttempt, type ProvisioningV3PendingAttempt } from "../model/attempt"
import { ProvisioningV3 } from "../plugins"

/** Takes over what the phone keeps; when it can't be read, the flow's copy stays. */
export async function readAttempt(
  flow: FlowCore,
  isCurrent: IsCurrent,
): Promise<ProvisioningV3PendingAttempt | null> {
  try {
    const stored = await ProvisioningV3.recoverPending({})
    if (isCurrent()) flow.state.attempt = stored.pending ? stored : null
  } catch {
    // A later action reads it again.
  }
  return flow.state.attempt
}

export async function closeAttempt({ accountId, attemptId }: NamedAttempt): Promise<boolean> {
  const answer = await ProvisioningV3.closeAttempt({ accountId, attemptId }).catch(() => null)
  return answer?.closed === true
}

/** For a fresh start: whatever is stored goes, whoever made it. */
export async function discardPendingAttempt(): Promise<boolean> {
  try {
    const stored = await ProvisioningV3.recoverPending({})
    if (!stored.pending) return true
    return hasBothIds(stored) && (await closeAttempt(stored))
  } catch {
    return false
  }
}
