import { readFileSync } from "node:fs"
import { join } from "node:path"
import { Hono } from "hono"
import { remembered, type World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"

const SMALL_TALK = [
  "How warm is it in the flower tent?",
  "How much CO2 is in the flower tent?",
  "How are my rooms?",
]

export const voiceBehaviourOf = remembered(() => ({
  /** What the next recordings are heard to say; after these, small talk. */
  transcripts: [] as string[],
  heard: 0,
}))

/** A hum. MPEG frames can be joined, so that a sentence hums for as long as it would take to say. */
const SYLLABLE = readFileSync(join(import.meta.dirname, "syllable.mp3"))

export function voice(world: World) {
  const routes = new Hono<SessionEnv>()
  routes.post("/voice/stt", async (c) => {
    const { file, locale } = await c.req.parseBody()
    if (!(file instanceof File) || file.size === 0 || typeof locale !== "string") {
      throw new Refused(422, "A recording and its language are needed")
    }
    const behaviour = voiceBehaviourOf(world)
    const text = behaviour.transcripts.shift() ?? SMALL_TALK[behaviour.heard % SMALL_TALK.length]
    behaviour.heard += 1
    return c.json({ text })
  })
  routes.post("/voice/tts", async (c) => {
    const { text, speed } = await c.req.json()
    if (typeof text !== "string" || !text.trim() || typeof speed !== "number") {
      throw new Refused(422, "A text and its speed are needed")
    }
    const syllables = Math.ceil(text.trim().split(/\s+/).length / speed)
    const sound = Buffer.concat(Array<Buffer>(syllables).fill(SYLLABLE))
    return c.body(new Uint8Array(sound), 200, { "Content-Type": "audio/mpeg" })
  })
  return routes
}
