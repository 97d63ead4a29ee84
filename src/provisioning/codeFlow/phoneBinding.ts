import { WifiBindV3 } from "./plugins"

// The phone's, not the flow's: one that couldn't be released is still there for the next flow.
let binding: string | null = null

export async function bindToController(ssid: string, attemptId: string): Promise<void> {
  binding = attemptId
  const { state, error } = await WifiBindV3.connectToWifi({ ssid, attemptId }).catch((failure) => {
    forget(attemptId)
    throw failure
  })
  if (state === "WIFI_BOUND") {
    // Somebody may have released it while the phone was still joining.
    binding ??= attemptId
    return
  }
  forget(attemptId)
  throw new Error(error)
}

/** False while the phone stays on the controller's network. */
export async function releaseBinding(): Promise<boolean> {
  const attemptId = binding
  if (!attemptId) return true
  const answer = await WifiBindV3.release({ attemptId }).catch(() => null)
  if (answer?.state !== "IDLE") return false
  forget(attemptId)
  return true
}

export const currentBinding = () => binding

/** Leaves a binding alone that a newer action has made. */
export async function releaseOwnBinding(attemptId: string | null): Promise<boolean> {
  return binding !== attemptId || releaseBinding()
}

function forget(attemptId: string) {
  if (binding === attemptId) binding = null
}
