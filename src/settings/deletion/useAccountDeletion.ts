import { useQuery, useQueryClient } from "@tanstack/react-query"
import type { ApiRequestOptions } from "@/core/http"
import { readOf, useSendOnce } from "@/core/reads"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import {
  type AccountDeletionStatus,
  cancelAccountDeletion,
  fetchDeletionStatus,
  requestAccountDeletion,
} from "./deletionApi"
import { reauthenticateForDeletion } from "./reauthentication"

const queryKey = ["account", "deletion-status"]

async function request(password?: string): Promise<AccountDeletionStatus> {
  const { user } = useAuthStore.getState()
  const token = await reauthenticateForDeletion(password)
  // The proof can take minutes, and another tab may have signed somebody else in meanwhile.
  if (!user || ownerKeyOfUser(useAuthStore.getState().user) !== ownerKeyOfUser(user)) {
    throw new Error("auth-identity-changed")
  }
  return orAsFound(
    (options) => requestAccountDeletion(token, options),
    ({ status }) => status !== "none",
  )
}

const cancel = () => orAsFound(cancelAccountDeletion, ({ status }) => status === "none")

/** A lost answer doesn't tell whether the service acted; its present status does. */
async function orAsFound(
  send: (options: ApiRequestOptions) => Promise<AccountDeletionStatus>,
  isDone: (found: AccountDeletionStatus) => boolean,
): Promise<AccountDeletionStatus> {
  // Another user's status would say nothing about this one's account.
  const { user } = useAuthStore.getState()
  const options = user
    ? { __caldrimoBoundIdentity: { userId: user.id, tenantId: user.tenant_id } }
    : {}
  try {
    return await send(options)
  } catch (error) {
    const found = await fetchDeletionStatus(options).catch(() => null)
    if (found && isDone(found)) return found
    throw error
  }
}

export function useAccountDeletion() {
  const cache = useQueryClient()
  const query = useQuery({ queryKey, queryFn: () => fetchDeletionStatus(), staleTime: 30_000 })
  const outcome = {
    onSuccess: async (status: AccountDeletionStatus) => {
      // A read on its way would bring the status of before back.
      await cache.cancelQueries({ queryKey })
      cache.setQueryData(queryKey, status)
    },
    onError: () => {
      void cache.invalidateQueries({ queryKey })
    },
  }
  return {
    read: readOf(query),
    requesting: useSendOnce({ mutationFn: request, ...outcome }),
    cancelling: useSendOnce({ mutationFn: cancel, ...outcome }),
  }
}
