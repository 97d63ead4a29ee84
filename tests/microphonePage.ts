/** A page's microphone, which hears a fan, and a voice whenever somebody speaks. */

const room = new AudioContext()
const air = room.createMediaStreamDestination()

function play(seconds: number, waveform: (time: number) => number): AudioBufferSourceNode {
  const buffer = room.createBuffer(1, seconds * room.sampleRate, room.sampleRate)
  buffer.getChannelData(0).forEach((_, index, samples) => {
    samples[index] = waveform(index / room.sampleRate)
  })
  const source = new AudioBufferSourceNode(room, { buffer })
  source.connect(air)
  source.start()
  return source
}

let rumble = 0
const fan = play(5, () => {
  rumble = 0.9 * rumble + 0.1 * (2 * Math.random() - 1)
  return 0.4 * rumble
})
fan.loop = true

/** A hum that comes and goes with its syllables. */
function voice(time: number): number {
  const syllable = Math.max(0, Math.sin(2 * Math.PI * 4 * time)) ** 0.5
  const tones = [1, 2, 3, 4, 5, 6].map((n) => Math.sin(2 * Math.PI * 160 * n * time) / n)
  return 0.4 * syllable * tones.reduce((sum, tone) => sum + tone, 0)
}

/** For two seconds. */
window.speak = () =>
  new Promise((resolve) => {
    play(2, voice).onended = () => resolve()
  })
navigator.mediaDevices.getUserMedia = async () => air.stream.clone()
