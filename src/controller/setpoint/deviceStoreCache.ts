import { onUserChange } from "@/core/session"

/** One instance for as long as the same person is signed in; the next one starts afresh. */
export function perIdentity<T extends object>(create: () => T): () => T {
  let instance: T | undefined
  onUserChange(() => {
    instance = undefined
  })
  return () => {
    instance ??= create()
    return instance
  }
}

export function createDeviceStoreCache<Store>(
  factory: (deviceId: string) => Store,
): (deviceId: string) => Store {
  // Unsaved edits of one person must never be sent by the next one on the same phone.
  const stores = perIdentity(() => new Map<string, Store>())
  return (deviceId) => {
    if (!deviceId) throw new Error("A device ID is required for a Velkor form")
    const known = stores().get(deviceId)
    if (known) return known
    const made = factory(deviceId)
    stores().set(deviceId, made)
    return made
  }
}
