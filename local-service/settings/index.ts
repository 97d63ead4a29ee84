import { Hono } from "hono"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import type { Subsystem } from "../subsystem"
import { credits } from "./credits"
import { dataRights } from "./dataRights"
import { updateControl, updates } from "./updates"
import { userProfile } from "./userProfile"

export const settings: Subsystem = {
  api: (world) =>
    new Hono<SessionEnv>()
      .route("/", userProfile())
      .route("/", dataRights(world))
      .route("/", credits(world)),
  ai: () =>
    new Hono<SessionEnv>().put("/profile/language", async (c) => {
      const { language } = await c.req.json()
      if (!/^[a-z]{2}$/.test(language)) throw new Refused(422, "Unknown language")
      return c.json({ language })
    }),
  open: updates,
  control: updateControl,
}
