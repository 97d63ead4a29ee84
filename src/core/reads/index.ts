export { PersistedReadsProvider } from "./PersistedReadsProvider"
export { usePersistedReadsStatusStore } from "./persistedReads"
export { appQueryClient, bindReadCacheIdentity, SEND_ONCE } from "./queryClient"
export { ReconnectRefetch } from "./ReconnectRefetch"
