import type { Subsystem } from "../subsystem"
import { endpoints } from "./endpoints"

export const tags: Subsystem = { api: endpoints }
