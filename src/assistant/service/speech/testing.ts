import { vi } from "vitest"

/**
 * A microphone and a loudspeaker. The microphone hears `level` (0 to 1); each sound that is played
 * waits in `playing` until the test ends it. Needs fake timers, which also drive the frames.
 */
export function fakeAudio() {
  const audio = {
    level: 0,
    /** What the host answers when it is asked for the microphone. */
    grant: async () => {},
    tracks: [] as FakeTrack[],
    playing: [] as { url: string; end(): void; fail(): void }[],
    openTracks: () => audio.tracks.filter(({ readyState }) => readyState === "live").length,
    openContexts: () => contexts.filter(({ state }) => state !== "closed").length,
  }
  const contexts: FakeContext[] = []

  class FakeTrack extends EventTarget {
    readyState = "live"
    stop() {
      this.readyState = "ended"
    }
    /** The grower has withdrawn the permission, or pulled the plug. */
    breakOff() {
      this.stop()
      this.dispatchEvent(new Event("ended"))
    }
  }

  const node = () => {
    const self = {
      fftSize: 0,
      gain: { value: 1 },
      connect: (to: unknown) => to,
      disconnect: () => {},
      getByteFrequencyData: (bytes: Uint8Array) => bytes.fill(0),
      getByteTimeDomainData: (bytes: Uint8Array) => bytes.fill(128 + Math.round(128 * audio.level)),
    }
    return self
  }
  class FakeContext {
    state = "running"
    destination = node()
    createAnalyser = node
    createGain = node
    createDynamicsCompressor = node
    createMediaStreamSource = node
    createMediaElementSource = node
    constructor() {
      contexts.push(this)
    }
    async resume() {}
    async close() {
      this.state = "closed"
    }
  }

  class FakeRecorder {
    static isTypeSupported = () => true
    state = "inactive"
    ondataavailable?: (event: { data: Blob }) => void
    onstop?: () => void
    start() {
      this.state = "recording"
    }
    stop() {
      this.state = "inactive"
      queueMicrotask(() => {
        this.ondataavailable?.({ data: new Blob(["sound"]) })
        this.onstop?.()
      })
    }
  }

  class FakeElement {
    onended: (() => void) | null = null
    onerror: (() => void) | null = null
    private readonly sound: (typeof audio.playing)[number]
    constructor(url: string) {
      this.sound = { url, end: () => this.onended?.(), fail: () => this.onerror?.() }
    }
    async play() {
      audio.playing.push(this.sound)
    }
    pause() {
      audio.playing = audio.playing.filter((sound) => sound !== this.sound)
    }
  }

  /** The real one takes real time. */
  class QuickReader {
    result = ""
    onload?: () => void
    async readAsDataURL(blob: Blob) {
      this.result = `data:audio/mpeg;base64,${btoa(await blob.text())}`
      this.onload?.()
    }
  }

  const getUserMedia = async () => {
    await audio.grant()
    const track = new FakeTrack()
    audio.tracks.push(track)
    return { getTracks: () => [track] }
  }
  vi.stubGlobal("navigator", { ...navigator, mediaDevices: { getUserMedia } })
  vi.stubGlobal("AudioContext", FakeContext)
  vi.stubGlobal("MediaRecorder", FakeRecorder)
  vi.stubGlobal("Audio", FakeElement)
  vi.stubGlobal("FileReader", QuickReader)
  return audio
}
