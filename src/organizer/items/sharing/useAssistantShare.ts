import { useState } from "react"
import { flushSync } from "react-dom"
import { useAiDraftOfferStore, useAiDrawerStore } from "@/assistant/context/screen"
import { logger } from "@/core/log"
import { useTranslation } from "@/i18n"
import type { OrganizerItemRef } from "@/organizer/data/records"
import { useOpenOrganizer } from "@/organizer/data/runtime"
import { buildShareText } from "./model/shareText"
import {
  type AssistantSharePreview,
  buildAssistantSharePreview,
  releaseSharedItems,
} from "./preview"

export type AssistantShareStep =
  | { kind: "idle" }
  | { kind: "loading" }
  | { kind: "preview"; preview: AssistantSharePreview; text: string }
  | { kind: "error" }

/** Puts the text into the chat's field; sending it stays with the user. */
function offerToChat(text: string): void {
  useAiDraftOfferStore.getState().offer(text)
  useAiDrawerStore.getState().open({ tabId: "organizer" })
}

/** Shows what would be shared before anything leaves the organizer. */
export function useAssistantShare(onShared?: () => void) {
  const { t } = useTranslation()
  const store = useOpenOrganizer()
  const [step, setStep] = useState<AssistantShareStep>({ kind: "idle" })

  return {
    ready: store !== null,
    step,

    async start(target: OrganizerItemRef) {
      if (!store) return
      setStep({ kind: "loading" })
      try {
        const preview = await buildAssistantSharePreview(store, [target])
        setStep({ kind: "preview", preview, text: buildShareText(t, preview.items) })
      } catch (error) {
        logger.warn("[organizer] vista previa para la IA fallida", error)
        setStep({ kind: "error" })
      }
    },

    async accept() {
      if (step.kind !== "preview") return
      try {
        const items = await releaseSharedItems(step.preview, step.preview.digest)
        // An open dialog would take the focus back from the chat.
        flushSync(() => {
          setStep({ kind: "idle" })
          onShared?.()
        })
        offerToChat(buildShareText(t, items))
      } catch (error) {
        logger.warn("[organizer] liberar lo compartido con la IA falló", error)
        setStep({ kind: "error" })
      }
    },

    cancel: () => setStep({ kind: "idle" }),
  }
}
