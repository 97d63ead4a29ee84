let shared: AudioContext | null = null

export const ignoreFailure = () => undefined

/** One for everything that is played: browsers allow only a few. */
export function getSharedAudioContext(): AudioContext {
  if (!shared || shared.state === "closed") shared = new AudioContext()
  if (shared.state === "suspended") shared.resume().catch(ignoreFailure)
  return shared
}

/** Called in answer to a touch: later, the browser wouldn't let it sound. */
export function warmUpSharedAudioContext(): void {
  if (typeof AudioContext !== "undefined") getSharedAudioContext()
}

export function closeSharedAudioContext(): void {
  const context = shared
  shared = null
  if (context && context.state !== "closed") context.close().catch(ignoreFailure)
}
