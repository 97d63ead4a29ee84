import { useStore } from "zustand"
import { providerNoticeKey } from "@/assistant/conversation/provider"
import { chatErrorText } from "@/assistant/service/errors"
import { useVoiceCall } from "@/assistant/voice/call"
import { useFailureText } from "@/core/http"
import { useTranslation } from "@/i18n"
import type { ChatTurn } from "./useChatTurn"

/** Calls the assistant of this chat. Nobody is listened to by a chat that is hidden or of another user. */
export function useChatCall(chat: ChatTurn, visible: boolean) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const options = {
    chat: chat.chat,
    turn: chat.turn,
    locale: chat.locale,
    stop: chat.stop,
    failureText,
    notice() {
      const key = providerNoticeKey(chat.decision, chat.online)
      return key && t(key)
    },
    chatFailure() {
      const { error } = chat.chat.store.getState()
      return error && chatErrorText(error)
    },
  }
  const call = useVoiceCall(options, `${chat.identityKey} ${visible}`)
  return { call, isCalling: useStore(call.store, ({ active }) => active) }
}
