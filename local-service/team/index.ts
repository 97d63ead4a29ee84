import { Hono } from "hono"
import { usersNamed } from "../people"
import type { Subsystem } from "../subsystem"
import { endpoints } from "./endpoints"
import { teamOf, withdraw } from "./shared"

/** Sharing the organizer: single refusals and lost answers are told as faults (faults.ts). */
export const team: Subsystem = {
  api: endpoints,
  control: (world) =>
    new Hono()
      /** What a user's tenant shares. */
      .get("/team/items", (c) => {
        const [user] = usersNamed(world, c.req.query("user"))
        const items = user ? [...teamOf(world, user.tenant_id).items.values()] : []
        return c.json(items.filter(({ deleted }) => !deleted))
      })
      /** Changes `enabled`, `noticeVersion` or `quota` of a user's tenant. */
      .patch("/team", async (c) => {
        const { user, ...settings } = await c.req.json()
        for (const { tenant_id } of usersNamed(world, user)) {
          Object.assign(teamOf(world, tenant_id), settings)
        }
        return c.json({})
      })
      /** Takes a member out, as an administrator would. */
      .post("/team/expel", async (c) => {
        const { user } = await c.req.json()
        for (const one of usersNamed(world, user)) withdraw(world, one)
        return c.json({})
      }),
}
