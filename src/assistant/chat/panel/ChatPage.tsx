/*
 * Gives the chat a whole screen, and on closing goes back, or to /overview if the tab's history
 * has no other entry.
 */
import { useNavigate } from "react-router"
import { AiChatPanel } from "./AiChatPanel"

export function ChatPage() {
  const navigate = useNavigate()
  const close = () =>
    window.history.length > 1 ? navigate(-1) : navigate("/overview", { replace: true })
  return (
    <div className="relative h-full bg-background">
      <AiChatPanel isPage onClose={close} />
    </div>
  )
}
