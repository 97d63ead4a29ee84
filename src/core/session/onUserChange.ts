import { ownerKeyOfUser } from "./model/identity"
import { useAuthStore } from "./store"

/** What one grower looked at or prepared must never be there under the next one's name. */
export function onUserChange(forget: () => void): void {
  useAuthStore.subscribe((session, previous) => {
    if (ownerKeyOfUser(session.user) !== ownerKeyOfUser(previous.user)) forget()
  })
}
