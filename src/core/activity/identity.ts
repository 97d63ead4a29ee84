import { identityFromAuthState, useAuthStore } from "@/core/session"

export const snapshotActivityIdentity = () => identityFromAuthState(useAuthStore.getState())
