import { localFileResolver } from "@/core/areaFiles"

const NAME = "caldrimo-areas-changed"

// One for sending and hearing: a channel never hears itself, so no window answers its own changes.
const channel = typeof BroadcastChannel === "undefined" ? null : new BroadcastChannel(NAME)

// Before anybody reads the areas again: a replaced photo keeps its path.
channel?.addEventListener("message", ({ data: file }: MessageEvent<string | null>) => {
  if (file) localFileResolver.invalidate(file)
})

/** Tells the app's other windows that the stored areas have changed, and which file of theirs. */
export function announceAreasChange(file: string | null = null): void {
  channel?.postMessage(file)
}

export function onAreasChangedElsewhere(listener: () => void): () => void {
  channel?.addEventListener("message", listener)
  return () => channel?.removeEventListener("message", listener)
}
