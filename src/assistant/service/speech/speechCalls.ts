import { CapacitorHttp } from "@capacitor/core"
import { aiUrl, askAi, usableAccessToken } from "@/assistant/service/requests"
import { base64ToBlob } from "@/core/files"
import { isNativeRuntime } from "@/core/platform"

const TIMEOUT_MS = 60_000

export async function postSpeechToText(audio: Blob, locale: string): Promise<{ text: string }> {
  const form = new FormData()
  form.append("file", audio, "audio.webm")
  form.append("locale", locale)
  const headers = { "Content-Type": "multipart/form-data" }
  const answer = await askAi<{ text?: unknown } | null>("POST", "/voice/stt", {
    data: form,
    headers,
  })
  return { text: typeof answer?.text === "string" ? answer.text : "" }
}

export async function postTextToSpeech(
  text: string,
  voiceId?: string | null,
  speed = 1,
): Promise<Blob> {
  const data = { text, voice_id: voiceId ?? null, speed }
  if (isNativeRuntime()) return speakThroughHost(data)
  return askAi("POST", "/voice/tts", { data, responseType: "blob" })
}

/** The phone's web view can't read the service's audio itself. */
async function speakThroughHost(data: object): Promise<Blob> {
  const token = await usableAccessToken()
  const answer = await CapacitorHttp.post({
    url: aiUrl("/voice/tts"),
    headers: {
      "Content-Type": "application/json",
      ...(token ? { Authorization: `Bearer ${token}` } : {}),
    },
    data,
    responseType: "blob",
    // Without limits of ours the phone waits for ever, and the rest of a reply with it.
    connectTimeout: TIMEOUT_MS,
    readTimeout: TIMEOUT_MS,
  })
  if (answer.status < 200 || answer.status > 299) throw new Error(`Error ${answer.status}`)
  return base64ToBlob(answer.data, "audio/mpeg")
}
