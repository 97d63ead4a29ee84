const SENT_AS = "audio/webm"

/** Records what the service is told that it gets: left to itself, Firefox records Ogg. */
export function createRecorder(stream: MediaStream): MediaRecorder {
  const isPossible = MediaRecorder.isTypeSupported(SENT_AS)
  return new MediaRecorder(stream, isPossible ? { mimeType: SENT_AS } : undefined)
}
