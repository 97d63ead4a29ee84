import { act, cleanup, fireEvent, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, expect, it, vi } from "vitest"
import type { VoiceAccess, VoiceRequest } from "@/assistant/conversation/turn"
import { ChatComposer } from "./ChatComposer"

afterEach(cleanup)

const lease = { kind: "lease", id: "voice-1", owner: "mic" } as const
const request: VoiceRequest = { ...lease, kind: "request", result: Promise.resolve(lease) }

function voice(text = "Hello") {
  return {
    requestVoiceCaptureAccess: () => request,
    releaseVoiceCapture: vi.fn(),
    transcribeAudio: async () => ({ text }),
  } as unknown as VoiceAccess & { releaseVoiceCapture: ReturnType<typeof vi.fn> }
}

function microphone() {
  const track = { stop: vi.fn() }
  let grant = () => {}
  const granted = new Promise<object>((resolve) => {
    grant = () => resolve({ getTracks: () => [track] })
  })
  vi.stubGlobal("navigator", { ...navigator, mediaDevices: { getUserMedia: () => granted } })
  vi.stubGlobal(
    "MediaRecorder",
    class {
      static isTypeSupported = () => true
      state = "inactive"
      ondataavailable?: (event: { data: Blob }) => void
      onstop?: () => void
      start() {
        this.state = "recording"
      }
      stop() {
        this.state = "inactive"
        this.ondataavailable?.({ data: new Blob(["sound"]) })
        this.onstop?.()
      }
    },
  )
  return { track, grant }
}

const composer = (props: Partial<Parameters<typeof ChatComposer>[0]>) => (
  <ChatComposer
    value=""
    onChange={() => {}}
    onSubmit={() => {}}
    disabled={false}
    isStreaming={false}
    {...props}
  />
)

it("sends with Enter, but no blanks and no line break", async () => {
  const onSubmit = vi.fn()
  const { rerender } = render(composer({ value: "  ", onSubmit }))
  const field = screen.getByRole("textbox")
  fireEvent.keyDown(field, { key: "Enter" })
  rerender(composer({ value: "Hi", onSubmit }))
  fireEvent.keyDown(field, { key: "Enter", shiftKey: true })
  // Ends a Japanese word in Safari.
  fireEvent.keyDown(field, { key: "Enter", keyCode: 229 })
  expect(onSubmit).not.toHaveBeenCalled()
  fireEvent.keyDown(field, { key: "Enter" })
  expect(onSubmit).toHaveBeenCalledOnce()
})

it.each([
  ["Hello", ["And Hello"]],
  ["¡Gracias por ver el vídeo!", []],
])("writes down what was said: %s", async (said, written) => {
  const { track, grant } = microphone()
  const access = voice(said)
  const onChange = vi.fn()
  render(composer({ value: "And", onChange, voice: access }))
  grant()
  await userEvent.click(screen.getByRole("button", { name: "Record a voice message" }))
  await userEvent.click(await screen.findByRole("button", { name: "Stop recording" }))
  await screen.findByRole("button", { name: "Record a voice message" })
  expect(onChange.mock.calls.flat()).toEqual(written)
  expect(track.stop).toHaveBeenCalled()
  expect(access.releaseVoiceCapture).toHaveBeenCalledWith(lease)
})

it("switches a microphone off that was granted after the chat was left", async () => {
  const { track, grant } = microphone()
  const access = voice()
  const { unmount } = render(composer({ voice: access }))
  await userEvent.click(screen.getByRole("button", { name: "Record a voice message" }))
  unmount()
  expect(access.releaseVoiceCapture).toHaveBeenCalled()
  await act(async () => grant())
  expect(track.stop).toHaveBeenCalled()
})

it("stops listening when the chat goes out of sight, and keeps what was said", async () => {
  const { track, grant } = microphone()
  const onChange = vi.fn()
  const access = voice("Hello")
  const { rerender } = render(composer({ voice: access, onChange }))
  grant()
  await userEvent.click(screen.getByRole("button", { name: "Record a voice message" }))
  await screen.findByRole("button", { name: "Stop recording" })
  rerender(composer({ voice: access, onChange, visible: false }))
  expect(track.stop).toHaveBeenCalled()
  await vi.waitFor(() => expect(onChange).toHaveBeenCalledWith("Hello"))
})
