import { useEffect, useRef } from "react"
import { create } from "zustand"
import { onUserChange } from "@/core/session"

interface AiDraftOfferState {
  draft: string | null
  offer(text: string): void
  clear(): void
}

/** A question that another screen has prepared for the chat's text field. */
export const useAiDraftOfferStore = create<AiDraftOfferState>()((set) => ({
  draft: null,
  offer: (draft) => set({ draft }),
  clear: () => set({ draft: null }),
}))

onUserChange(() => useAiDraftOfferStore.getState().clear())

export function useAiDraftOffer(take: (text: string) => void): void {
  const draft = useAiDraftOfferStore((offer) => offer.draft)
  const latest = useRef(take)
  latest.current = take
  useEffect(() => {
    if (draft === null) return
    latest.current(draft)
    useAiDraftOfferStore.getState().clear()
  }, [draft])
}
