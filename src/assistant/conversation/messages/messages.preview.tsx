/*
 * Ready-made elements under readable names, for looking at a question, an answer and the waiting
 * states without a running chat.
 */
import { ChatMessageBubble } from "./ChatMessageBubble"
import { ThinkingIndicator, ToolRunningStatus } from "./RunningStatus"

/**
 * Header and separator end in a line break, so that a data row can follow directly and still parse
 * as one Markdown table.
 */
const TABLE = "| Room | Temperature | Humidity | CO₂ | VPD |\n|---|---|---|---|---|\n"
const answer = (content: string, isStreaming = false) => (
  <ChatMessageBubble
    message={{ role: "assistant", content, provider: "cloud" }}
    isLast
    isStreaming={isStreaming}
  />
)

export const previews = {
  Question: <ChatMessageBubble message={{ role: "user", content: "How are\nmy rooms?" }} />,
  "Being written": answer("The CO₂ in **Flower tent** is", true),
  "Table and code": answer(
    `${TABLE}| Flower tent | 25.1 °C | 54 % | 890 ppm | 1.4 kPa |\n\n\`\`\`json\n{ "co2_setpoint": 900, "co2_hysteresis": -100, "co2_mode_enabled": true }\n\`\`\``,
  ),
  Thinking: <ThinkingIndicator visible />,
  "Using a tool": <ToolRunningStatus toolName="get_snapshot" />,
}
