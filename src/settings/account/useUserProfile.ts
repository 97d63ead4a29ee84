import { useQuery, useQueryClient } from "@tanstack/react-query"
import { useRef, useState } from "react"
import { readOf, useSendOnce } from "@/core/reads"
import { useAuthStore } from "@/core/session"
import {
  editedName,
  type NameDraft,
  normalizeProfileName,
  validateProfileName,
} from "./model/profileName"
import { fetchUserProfile, type ProfileIdentity, updateUserProfile } from "./profileApi"

const isSignedIn = ({ id, tenant_id }: ProfileIdentity) => {
  const { user } = useAuthStore.getState()
  return user?.id === id && user.tenant_id === tenant_id
}

/** The profile of one user: mount it anew for the next one, who must not find this one's draft. */
export function useUserProfile(identity: ProfileIdentity) {
  const cache = useQueryClient()
  const queryKey = ["user-profile", identity.tenant_id, identity.id]
  const [draft, setDraft] = useState<NameDraft | null>(null)
  const sending = useRef(false)

  const query = useQuery({
    queryKey,
    queryFn: ({ signal }) => fetchUserProfile(identity, signal),
    retry: false,
    // Nobody who comes to this screen later finds the profile of before.
    gcTime: 0,
  })
  const profile = query.data
  const name = editedName(draft, profile?.name ?? "")

  const saving = useSendOnce({
    mutationFn: async (wanted: string) => {
      // A read on its way would bring the old name back.
      await cache.cancelQueries({ queryKey })
      if (!isSignedIn(identity)) return
      const answer = await updateUserProfile(identity, { name: wanted })
      await cache.cancelQueries({ queryKey })
      if (!isSignedIn(identity)) return
      cache.setQueryData(queryKey, answer)
      setDraft(null)
    },
    onSettled: () => {
      sending.current = false
    },
  })

  const nameError = profile && validateProfileName(name)
  const nameChanged =
    profile !== undefined && normalizeProfileName(name) !== normalizeProfileName(profile.name)
  const canSave = nameChanged && !nameError && !saving.isPending

  return {
    read: readOf(query),
    name,
    nameError,
    canSave,
    saving,
    setDraftName(text: string) {
      setDraft({ text, over: profile?.name ?? "" })
      if (saving.isSuccess) saving.reset()
    },
    save() {
      if (!canSave || sending.current) return
      sending.current = true
      saving.mutate(name)
    },
  }
}
