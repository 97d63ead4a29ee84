import { kvStorage } from "@/core/storage"
import type { UserPreferences } from "./model/preferences"

/** How a user last saw the app: shown again while the service's copy can't be read. */
export type Look = Pick<UserPreferences, "theme" | "language">

const keyOf = (owner: string) => `caldrimo-last-look:v1:${encodeURIComponent(owner)}`

export function rememberLook(owner: string, { theme, language }: Look): void {
  kvStorage.set(keyOf(owner), { theme, language })
}

export function lastLook(owner: string): Look | null {
  const look = kvStorage.get<Look>(keyOf(owner))
  return typeof look === "object" ? look : null
}
