import { Fragment } from "react"
import type { ResponseRoute, VoiceAccess } from "@/assistant/conversation/turn"
import type { ChatMessage } from "@/assistant/service/requests"
import { cn } from "@/core/ui"
import { writtenDate } from "@/i18n"
import { ChatMarkdown } from "./ChatMarkdown"
import { CopyMessageButton, RegenerateButton, ReportMessageButton } from "./MessageActions"
import { ReadAloudButton } from "./ReadAloudButton"
import { StreamingCaret } from "./RunningStatus"

interface ChatMessageBubbleProps {
  message: ChatMessage
  isStreaming?: boolean
  isLast?: boolean
  timestamp?: Date
  onRegenerate?: () => void
  /** Who answered, for a message that doesn't say it. */
  responseRoute?: ResponseRoute
  voice?: VoiceAccess
}

export function ChatMessageBubble({
  message,
  isStreaming = false,
  isLast = false,
  timestamp,
  onRegenerate,
  responseRoute = "cloud",
  voice,
}: ChatMessageBubbleProps) {
  const { role, content } = message
  const isAnswer = role === "assistant"
  const provider = message.provider ?? responseRoute
  const isGrowing = isAnswer && isLast && isStreaming
  const time = timestamp && writtenDate(timestamp, { hour: "2-digit", minute: "2-digit" })
  return (
    <div
      data-testid={`chat-message-${role}`}
      className={cn("flex flex-col", isAnswer ? "items-start" : "items-end")}
    >
      <div
        className={cn(
          "group relative max-w-[80%] rounded-2xl px-4 py-2.5 text-sm",
          isAnswer
            ? "rounded-bl-sm border bg-card text-card-foreground"
            : "rounded-br-sm bg-accent leading-relaxed break-words whitespace-pre-wrap text-accent-foreground",
        )}
      >
        {isAnswer ? <ChatMarkdown content={content} isGrowing={isGrowing} /> : content}
        <StreamingCaret visible={isGrowing} />
        {isAnswer && isLast && !isStreaming && onRegenerate && (
          <RegenerateButton onRegenerate={onRegenerate} />
        )}
      </div>
      {(time || (isAnswer && !isStreaming)) && (
        <div className="flex items-center text-muted-foreground">
          {time && <time className="px-1 text-xs">{time}</time>}
          {isAnswer && !isStreaming && (
            // Another conversation's answer in this place hasn't been copied, read or reported.
            <Fragment key={content}>
              <ReadAloudButton
                text={content}
                enabled={provider === "cloud"}
                responseRoute={provider}
                synthesizeSpeech={voice?.synthesizeSpeech}
              />
              <CopyMessageButton text={content} />
              <ReportMessageButton text={content} />
            </Fragment>
          )}
        </div>
      )}
    </div>
  )
}
