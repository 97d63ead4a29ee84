import type { HttpOptions, HttpResponse } from "@capacitor/core"
import { expect, it, vi } from "vitest"
import { accessToken, signInAs } from "@/assistant/service/requests/testing"
import { postTextToSpeech } from "./speechCalls"

const post = vi.hoisted(() => vi.fn())
vi.mock("@capacitor/core", async (original) => {
  const core = await original<typeof import("@capacitor/core")>()
  const Capacitor = { ...core.Capacitor, isNativePlatform: () => true }
  return { ...core, Capacitor, CapacitorHttp: { post } }
})

it("lets the phone itself fetch the speech, and takes no refusal for sound", async () => {
  const token = accessToken("u")
  signInAs("u", token)
  const sent: HttpOptions[] = []
  const answers: Partial<HttpResponse>[] = [
    { status: 200, data: btoa("sound") },
    { status: 500, data: btoa("no") },
  ]
  post.mockImplementation(async (options: HttpOptions) => {
    sent.push(options)
    return answers.shift()
  })
  const speech = await postTextToSpeech("It is warm.")
  expect([speech.type, speech.size]).toEqual(["audio/mpeg", 5])
  expect(sent[0]).toMatchObject({
    headers: { Authorization: `Bearer ${token}` },
    data: { text: "It is warm.", voice_id: null, speed: 1 },
  })
  await expect(postTextToSpeech("It is warm.", "nova", 1.5)).rejects.toThrow("500")
  expect(sent[1]?.data).toMatchObject({ voice_id: "nova", speed: 1.5 })
})
