import type { Subsystem } from "../subsystem"
import { scheduledActions } from "./scheduledActions"

export const assistant: Subsystem = { ai: scheduledActions }
