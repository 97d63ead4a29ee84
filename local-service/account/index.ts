import { Hono } from "hono"
import type { Subsystem } from "../subsystem"
import { auth } from "./auth"
import { consent } from "./consent"
import { control } from "./control"
import { identityToolkit } from "./identityToolkit"
import { profile } from "./profile"

export const account: Subsystem = {
  open: (world) => new Hono().route("/", identityToolkit(world)).route("/api/v1", auth(world)),
  api: (world) => profile(world).route("/", consent(world)),
  control,
}
