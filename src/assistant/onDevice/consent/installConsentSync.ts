/*
 * Ties consent delivery to the life of the app: a sync starts at installation, after each auth
 * store change, when the network connects and when the app becomes active. The state shared by
 * these triggers is the last known identity, which is also how the end of a session is noticed.
 */
import { App, Network } from "@/core/platform"
import { identityFromAuthState, sameIdentity, useAuthStore } from "@/core/session"
import { setLocalAiConsentManager } from "./consentManager"
import { LocalAiConsentSync } from "./consentSync"
import { LocalAiConsentOutbox } from "./outbox"

const currentIdentity = () => identityFromAuthState(useAuthStore.getState())

/** Delivers decisions about the on-device model whenever there is an occasion; undone by the result. */
export function installLocalAiConsentSync(): () => void {
  const sync = new LocalAiConsentSync({
    outbox: new LocalAiConsentOutbox(),
    isCurrentIdentity: (identity) => sameIdentity(identity, currentIdentity()),
    isOnline: async () => (await Network.getStatus()).connected,
  })
  let isInstalled = true
  let known = currentIdentity()
  const syncCurrent = () => {
    // Listener handles arrive by promise, so an event may still come in after uninstalling; the
    // flag makes it harmless.
    if (isInstalled && known) void sync.sync(known)
  }

  setLocalAiConsentManager(sync)
  syncCurrent()
  const unsubscribe = useAuthStore.subscribe(() => {
    const next = currentIdentity()
    // The departing user must be reported before `known` is overwritten, as nothing else here
    // remembers them.
    if (known && !sameIdentity(known, next)) sync.onSessionEnd(known)
    known = next
    syncCurrent()
  })
  const listeners = [
    Network.addListener("networkStatusChange", ({ connected }) => {
      if (connected) syncCurrent()
    }),
    App.addListener("appStateChange", ({ isActive }) => {
      if (isActive) syncCurrent()
    }),
  ]

  return () => {
    isInstalled = false
    setLocalAiConsentManager(null)
    unsubscribe()
    sync.dispose()
    for (const listener of listeners) {
      listener.then((handle) => handle.remove()).catch(() => undefined)
    }
  }
}
