import { kvStorage } from "@/core/storage"

/** The area in which a device stood when the service no longer listed it. */
export interface FormerPlace {
  roomId: string
  /** Either of the device's ids may be the one it comes back with. */
  ids: string[]
}

export type FormerPlaces = ReturnType<typeof formerPlacesOf>

/**
 * One short answer to the device list clears placements that exist nowhere else. They are kept
 * here, beside the areas' database, until their devices are back.
 */
export function formerPlacesOf(owner: string) {
  const key = `caldrimo-former-places:${encodeURIComponent(owner)}`
  const list = (): FormerPlace[] => {
    const stored = kvStorage.get<unknown>(key)
    return Array.isArray(stored) ? stored.filter(isFormerPlace) : []
  }
  const without = (ids: readonly string[]) =>
    list().filter((place) => !place.ids.some((id) => ids.includes(id)))
  return {
    list,
    remember: (place: FormerPlace) => kvStorage.set(key, [...without(place.ids), place]),
    forget: (ids: readonly string[]) => kvStorage.set(key, without(ids)),
  }
}

function isFormerPlace(value: unknown): value is FormerPlace {
  const place = value as Partial<FormerPlace> | null
  return typeof place?.roomId === "string" && Array.isArray(place.ids)
}
