import { ownerKeyOfUser, useAuthStore } from "@/core/session"

/** What one grower looked at or prepared must never reach the assistant under the next one's name. */
export function onUserChange(forget: () => void): void {
  useAuthStore.subscribe((session, previous) => {
    if (ownerKeyOfUser(session.user) !== ownerKeyOfUser(previous.user)) forget()
  })
}
