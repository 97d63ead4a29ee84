import { createHash, randomUUID } from "node:crypto"
import { type Context, Hono } from "hono"
import { hasConsented } from "../account/consent"
import { ofTenant } from "../devices/controllers"
import { remembered, type World } from "../memory"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"
import {
  addMessage,
  type Conversation,
  conversationNamed,
  conversationsOf,
  newConversation,
} from "./conversations"
import { eventStream } from "./eventStream"
import { scheduledActionsOf } from "./scheduledActions"
import { answerTo, type Question, scheduled } from "./script"

/** How the next answers go wrong, in order. Refusals before the answer are the service's faults. */
export type ChatFate =
  /** The stream ends in the middle of a sentence. */
  "cut" | "error" | "cancelled" | "downgraded" | "agent_not_enabled"

export const chatBehaviourOf = remembered(() => ({
  fates: [] as ChatFate[],
  demandsConsent: false,
  /** Between two words. */
  wordMs: 40,
}))

interface SentQuestion {
  mode: "ask" | "agent"
  message: string
  conversation_id?: string
  approved_tools?: string[]
  user_context?: { selected_device_id?: string }
  request_digest?: string
  retry_request_id?: string
}

function canonical(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(canonical).join(",")}]`
  if (typeof value !== "object" || value === null) return JSON.stringify(value)
  const members = Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1))
  return `{${members.map(([key, member]) => `${JSON.stringify(key)}:${canonical(member)}`).join(",")}}`
}

/** What was sent must be what the grower has confirmed. */
function checkDigest({ request_digest, retry_request_id: _, ...envelope }: SentQuestion) {
  const digest = createHash("sha256").update(canonical(envelope)).digest("hex")
  if (request_digest !== undefined && request_digest !== digest) {
    throw new Refused(422, "request_digest doesn't match the request")
  }
}

export function chat(world: World) {
  const routes = new Hono<SessionEnv>()

  const answer = (c: Context<SessionEnv>, conversation: Conversation, question: Question) => {
    const { fates, demandsConsent, wordMs } = chatBehaviourOf(world)
    const user = c.get("user")
    const { conversation_id } = conversation
    const controllers = ofTenant(world, c)
    const fate = fates.shift()

    return eventStream(c, async (say, gone) => {
      await say({ event: "message.started", conversation_id, request_id: randomUUID() })
      if (demandsConsent && !hasConsented(world, user, "ai_chat")) {
        const message = "Consent is needed"
        return say({ event: "message.error", code: "ai_consent_required", message })
      }
      if (fate === "error") {
        const message = "The assistant has lost its thread."
        return say({ event: "message.error", code: "internal", message })
      }
      if (fate === "downgraded") {
        await say({ event: "message.warning", code: "daily_model_downgrade", message: "Eco mode" })
      }
      if (fate === "agent_not_enabled") {
        const message = "Actions aren't enabled for this account."
        await say({ event: "message.warning", code: fate, message })
      }
      const { tools, text, proposal } = answerTo(question, controllers)
      for (const name of tools) {
        await say({ event: "tool.intent", name })
        await new Promise((resolve) => setTimeout(resolve, wordMs * 4))
        await say({ event: "tool.result.summary" })
      }
      const words = text.split(/(?<= )/)
      const spoken: string[] = []
      for (const content of words) {
        if (gone.aborted) break
        if (fate && spoken.length > words.length / 2) {
          if (fate === "cut") return
          if (fate === "cancelled") break
        }
        spoken.push(content)
        await say({ event: "message.delta", content })
        await new Promise((resolve) => setTimeout(resolve, wordMs))
      }
      const cancelled = spoken.length < words.length
      const status = cancelled ? "cancelled" : "completed"
      addMessage(conversation, "assistant", spoken.join(""), undefined, status)
      if (proposal && !cancelled) {
        const action = scheduled(proposal, user.tenant_id, conversation_id)
        scheduledActionsOf(world).push(action)
        await say({ event: "schedule.proposed", kind: "device", ...action })
      }
      await say({ event: "message.completed", finish_reason: cancelled ? "cancelled" : "stop" })
    })
  }

  routes.post("/chat/message", async (c) => {
    const sent: SentQuestion = await c.req.json()
    if (!sent.message?.trim()) throw new Refused(422, "The message is empty")
    checkDigest(sent)
    const user = c.get("user")
    let conversation: Conversation
    if (sent.conversation_id) conversation = conversationNamed(world, user, sent.conversation_id)
    else {
      conversation = newConversation(sent.message, sent.mode)
      conversationsOf(world, user).push(conversation)
    }
    conversation.mode_last = sent.mode
    // A question that is repeated after the consent is known already.
    if (!sent.retry_request_id) addMessage(conversation, "user", sent.message)
    return answer(c, conversation, {
      text: sent.message,
      deviceId: sent.user_context?.selected_device_id,
      tools: sent.approved_tools ?? [],
    })
  })
  routes.post("/chat/conversation/:id/message/:message/regenerate", (c) => {
    const conversation = conversationNamed(world, c.get("user"), c.req.param("id"))
    const { messages } = conversation
    const last = messages.findLast(({ role }) => role === "assistant")
    if (last?.message_id !== c.req.param("message")) throw new Refused(422, "Nothing to regenerate")
    messages.splice(messages.indexOf(last), 1)
    const text = messages.findLast(({ role }) => role === "user")?.content_text ?? ""
    return answer(c, conversation, { text, tools: [] })
  })
  return routes
}
