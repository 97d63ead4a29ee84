import { createStore } from "zustand"
import { CallPanel } from "./VoiceCallOverlay"
import type { VoiceCall, VoiceCallSnapshot } from "./voiceCall"

const nothing = () => {}
const RECEIPT = {
  phase: "PREVIO",
  providerMode: "EXTERNAL_ONLY",
  tab: "overview",
  entity: null,
  period: null,
  approvedTools: ["get_devices", "get_device_metrics"],
  messagePreview: "How warm is it in the flower tent?",
} as const

function panel(state: Partial<VoiceCallSnapshot>, waits: "receipt" | "microphone" | null = null) {
  const store = createStore<VoiceCallSnapshot>(() => ({
    active: true,
    state: "listening",
    isTalking: false,
    mode: "auto",
    amplitude: 0,
    analyser: null,
    transcript: "",
    reply: "",
    error: null,
    ...state,
  }))
  const call = {
    store,
    setMode: (mode) => store.setState({ mode }),
    pressTalk: () => store.setState({ isTalking: true }),
    releaseTalk: () => store.setState({ isTalking: false }),
    hangup: nothing,
    start: async () => {},
    retry: async () => {},
    confirmReceipt: async () => {},
    cancelReceipt: nothing,
  } satisfies VoiceCall
  const snapshot = {
    voiceReceiptPending: waits === "microphone",
    receipt: waits === "receipt" ? ({ view: RECEIPT } as never) : null,
  }
  const turn = { confirmVoiceCapture: nothing, cancelVoiceCapture: nothing }
  return (
    <div className="dark h-[100dvh] max-h-[52rem] w-full max-w-sm bg-background text-foreground">
      <CallPanel call={call} turn={turn} snapshot={snapshot} title="h2" />
    </div>
  )
}

export const previews = {
  Listening: panel({}),
  "Talk button": panel({ mode: "manual" }),
  "Waits for a yes": panel({ state: "thinking" }, "receipt"),
  Speaking: panel({ state: "speaking", reply: "The temperature in **Flower tent** is 25 °C 🌱." }),
  "Long reply": panel({ state: "speaking", reply: "It is warm, and it stays warm. ".repeat(40) }),
  "Sentence lost": panel({ error: "No connection. Check your network and try again." }),
  "Microphone lost": panel({ state: "error" }),
  "Microphone again": panel({ state: "error" }, "microphone"),
}
