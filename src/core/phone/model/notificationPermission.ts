export type NotificationPermission = "granted" | "denied" | "prompt"

/** Reads the phone's answer, which also knows finer kinds of "not asked yet". */
export function notificationPermissionState(answer: unknown): NotificationPermission {
  return answer === "granted" || answer === "denied" ? answer : "prompt"
}
