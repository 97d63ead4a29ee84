/*
 * Joins the whole chat: useChatTurn holds the conversation and the question being written,
 * useChatCall adds voice calls on top of it, and the layout's parts get their values and handlers
 * from these two. The only state kept here is which side panel is open. Sidebar and header menu
 * both set it, and picking a conversation or a template clears it.
 */
import { Fragment, type ReactNode, useState } from "react"
import { AutoTasksPanel } from "@/assistant/chat/autoTasks"
import { ChatComposer } from "@/assistant/chat/composer"
import { ConversationsPanel } from "@/assistant/chat/conversations"
import {
  ChatHeader,
  ChatLayout,
  type ChatPanelId,
  ChatPanelMenu,
  ChatSidebar,
} from "@/assistant/chat/frame"
import { ChatSettingsPanel } from "@/assistant/chat/settings"
import { TemplatesPanel } from "@/assistant/chat/templates"
import { TenantContextBadge } from "@/assistant/conversation/messages"
import type { ProviderMode, ProviderSignals } from "@/assistant/conversation/provider"
import { VoiceCallOverlay } from "@/assistant/voice/call"
import { ChatMessages } from "./ChatMessages"
import { ChatWarningBanner } from "./ChatNotices"
import { useChatCall } from "./useChatCall"
import { useChatTurn } from "./useChatTurn"

interface AiChatPanelProps {
  onClose: () => void
  /** The panel goes with its screen, and what is being written waits for the next one. */
  isPage?: boolean
  /** False while the host keeps the panel mounted out of sight. */
  hostVisible?: boolean
  /**
   * Both provider props go unchanged to useChatTurn, where they take part in choosing how
   * questions are answered.
   */
  providerMode?: ProviderMode
  providerSignals?: Partial<ProviderSignals>
}

export function AiChatPanel(props: AiChatPanelProps) {
  // A host that passes neither flag gets a visible chat whose draft isn't kept after it unmounts.
  const { onClose, isPage = false, hostVisible = true, providerMode, providerSignals } = props
  const [panel, setPanel] = useState<ChatPanelId | null>(null)
  // The call needs the chat's turn and store, so this hook comes first.
  const chat = useChatTurn({ isPage, visible: hostVisible, providerMode, providerSignals })
  const { call, isCalling } = useChatCall(chat, hostVisible)
  const closePanel = () => setPanel(null)

  // Made only when shown: each panel reads what it shows when it opens.
  const panels: Record<ChatPanelId, () => ReactNode> = {
    // Opening a conversation also closes the panel, which in a narrow layout would otherwise go on
    // covering the messages.
    history: () => (
      <ConversationsPanel
        activeConversationId={chat.state.conversationId}
        onSelect={(id) => {
          chat.openConversation(id)
          closePanel()
        }}
      />
    ),
    autotasks: () => <AutoTasksPanel />,
    // A template replaces the text in the composer and isn't sent, so the user can still change
    // it.
    templates: () => (
      <TemplatesPanel
        onSelect={(prompt) => {
          chat.write(prompt)
          closePanel()
        }}
      />
    ),
    settings: () => <ChatSettingsPanel />,
  }

  // The Fragment's key is the user's identity: when another user signs in, an open panel is
  // mounted afresh and keeps no state of the one before. ChatComposer gets the same turn object as
  // the messages and the call overlay, so all three act on one turn.
  return (
    <ChatLayout
      sidebar={<ChatSidebar activePanel={panel} onPanelChange={setPanel} />}
      sidebarPanel={panel && <Fragment key={chat.identityKey}>{panels[panel]()}</Fragment>}
      onClosePanel={closePanel}
    >
      <ChatHeader
        mode={chat.mode}
        onModeChange={chat.setMode}
        onNewConversation={chat.startAnew}
        onClose={onClose}
        menu={<ChatPanelMenu activePanel={panel} onSelect={setPanel} />}
      />
      <ChatWarningBanner warning={chat.state.warning} />
      <TenantContextBadge />
      <ChatMessages chat={chat} isCalling={isCalling} />
      <ChatComposer
        value={chat.text}
        onChange={chat.write}
        onSubmit={chat.submit}
        disabled={chat.isBusy}
        isStreaming={chat.state.isStreaming}
        onStop={chat.stop}
        onStartCall={call.start}
        canListen={chat.isCloudAllowed}
        voiceLocale={chat.locale}
        voice={chat.turn}
        visible={hostVisible}
      />
      <VoiceCallOverlay call={call} turn={chat.turn} snapshot={chat.snapshot} />
    </ChatLayout>
  )
}
