import { useQuery, useQueryClient } from "@tanstack/react-query"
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
  return orAsFound(requestAccountDeletion(token), ({ status }) => status !== "none")
}

const cancel = () => orAsFound(cancelAccountDeletion(), ({ status }) => status === "none")

/** A lost answer doesn't tell whether the service acted; its present status does. */
async function orAsFound(
  answer: Promise<AccountDeletionStatus>,
  isDone: (found: AccountDeletionStatus) => boolean,
): Promise<AccountDeletionStatus> {
  try {
    return await answer
  } catch (error) {
    const found = await fetchDeletionStatus().catch(() => null)
    if (found && isDone(found)) return found
    throw error
  }
}

export function useAccountDeletion() {
  const cache = useQueryClient()
  const query = useQuery({ queryKey, queryFn: fetchDeletionStatus, staleTime: 30_000 })
  const outcome = {
    onSuccess: (status: AccountDeletionStatus) => cache.setQueryData(queryKey, status),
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
