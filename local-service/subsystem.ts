import type { Hono } from "hono"
import type { World } from "./memory"
import type { SessionEnv } from "./session"

/** What a folder adds to the service; each `index.ts` exports one, and service.ts lists them. */
export interface Subsystem {
  /** Under /api/v1, for signed-in users. */
  api?: (world: World) => Hono<SessionEnv>
  /** Under /ai/v1, for signed-in users. */
  ai?: (world: World) => Hono<SessionEnv>
  /** For everybody, with whole paths. */
  open?: (world: World) => Hono
  /** Under /__local: how tests and developers steer it. */
  control?: (world: World) => Hono
  /** Begins what runs without being asked, until the service closes. */
  start?: (world: World, closed: AbortSignal) => void
}
