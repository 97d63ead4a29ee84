import { Hono } from "hono"
import type { SessionEnv } from "../session"
import type { Subsystem } from "../subsystem"
import { legacyRecordsOf } from "./legacyRecords"

export const organizer: Subsystem = {
  api: (world) =>
    new Hono<SessionEnv>().get("/organizer/legacy/private", (c) =>
      c.json(legacyRecordsOf(world, c.get("user"))),
    ),
}
