const NAME = "caldrimo-areas-changed"

// One for sending and hearing: a channel never hears itself, so no window answers its own changes.
const channel = typeof BroadcastChannel === "undefined" ? null : new BroadcastChannel(NAME)

/** Tells the app's other windows that the stored areas have changed. */
export function announceAreasChange(): void {
  channel?.postMessage(null)
}

export function onAreasChangedElsewhere(listener: () => void): () => void {
  channel?.addEventListener("message", listener)
  return () => channel?.removeEventListener("message", listener)
}
