import { createRecorder } from "@/assistant/service/speech"

export interface Recording {
  /** Ends it and gives what was said; empty without any sound data. */
  finish(): Promise<Blob>
  /** Ends it without a result. */
  discard(): void
}

/** The microphone is off again as soon as the recording ends, however it ends. */
export async function startRecording(): Promise<Recording> {
  const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
  const release = () => {
    for (const track of stream.getTracks()) track.stop()
  }
  try {
    const recorder = createRecorder(stream)
    const chunks: Blob[] = []
    recorder.ondataavailable = ({ data }) => {
      if (data.size > 0) chunks.push(data)
    }
    const ended = new Promise<void>((resolve) => {
      recorder.onstop = () => {
        release()
        resolve()
      }
    })
    recorder.start()
    return {
      async finish() {
        if (recorder.state !== "inactive") recorder.stop()
        await ended
        return new Blob(chunks, { type: "audio/webm" })
      },
      discard() {
        recorder.ondataavailable = null
        recorder.onstop = null
        if (recorder.state !== "inactive") recorder.stop()
        release()
      },
    }
  } catch (error) {
    release()
    throw error
  }
}
