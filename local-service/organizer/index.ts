/*
 * Serves a user's old organizer records, and lets a control route move tasks to an area that no
 * device has.
 */
import { Hono } from "hono"
import { usersNamed } from "../people"
import type { SessionEnv } from "../session"
import type { Subsystem } from "../subsystem"
import { legacyRecordsOf, moveToLostArea } from "./legacyRecords"

export const organizer: Subsystem = {
  api: (world) =>
    new Hono<SessionEnv>().get("/organizer/legacy/private", (c) =>
      c.json(legacyRecordsOf(world, c.get("user"))),
    ),
  control: (world) =>
    new Hono().post("/organizer/lost-area", (c) => {
      // Without an address usersNamed returns everybody. Users without tasks yield undefined here,
      // which moveToLostArea ignores.
      for (const user of usersNamed(world))
        moveToLostArea(legacyRecordsOf(world, user).tasks.at(-1))
      return c.json({})
    }),
}
