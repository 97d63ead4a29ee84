import { lazyPart } from "@/core/lazy"

export { hasUnsentSchedule } from "./scheduleDrafts"
export { useScheduleQuestion } from "./useScheduleQuestion"

export const ExitsTab = lazyPart(() => import("./ExitsTab").then((m) => m.ExitsTab))
export const ExitsPreview = lazyPart(() => import("./ExitsPreview").then((m) => m.ExitsPreview))
