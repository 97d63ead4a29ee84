import { randomUUID } from "node:crypto"
import { type Context, Hono } from "hono"
import type { World } from "../memory"
import { rememberedForUser, type User } from "../people"
import { Refused } from "../refused"
import type { SessionEnv } from "../session"

interface Message {
  message_id: string
  conversation_id: string
  role: "user" | "assistant"
  content_text: string
  status: "completed" | "cancelled"
  created_at: string
}

export interface Conversation {
  conversation_id: string
  title: string
  mode_last: "ask" | "agent"
  status: "active" | "archived"
  created_at: string
  updated_at: string
  messages: Message[]
}

export function addMessage(
  conversation: Conversation,
  role: Message["role"],
  content_text: string,
  created_at = new Date().toISOString(),
  status: Message["status"] = "completed",
) {
  const { conversation_id } = conversation
  const message_id = randomUUID()
  conversation.updated_at = created_at
  conversation.messages.push({
    message_id,
    conversation_id,
    role,
    content_text,
    status,
    created_at,
  })
}

export function newConversation(
  title: string,
  mode_last: Conversation["mode_last"],
  created_at = new Date().toISOString(),
): Conversation {
  const conversation_id = randomUUID()
  return {
    conversation_id,
    title: title.slice(0, 60),
    mode_last,
    status: "active",
    created_at,
    updated_at: created_at,
    messages: [],
  }
}

const EARLIER = [
  {
    daysAgo: 1,
    mode: "ask",
    question: "Why was it so humid last night?",
    answer:
      "The humidity of **Flower tent** rose after the lights went out. The dehumidifier started at 54 % and brought it down within an hour.",
  },
  {
    daysAgo: 9,
    mode: "agent",
    question: "Raise the CO₂ target of the veg room",
    answer: "I have proposed 850 ppm, and you have confirmed it.",
  },
] as const

export const conversationsOf = rememberedForUser((user) =>
  user.role !== "admin"
    ? []
    : EARLIER.map(({ daysAgo, mode, question, answer }) => {
        const at = new Date(Date.now() - daysAgo * 86_400_000).toISOString()
        const conversation = newConversation(question, mode, at)
        addMessage(conversation, "user", question, at)
        addMessage(conversation, "assistant", answer, at)
        return conversation
      }),
)

export function conversationNamed(world: World, user: User, id: string | undefined): Conversation {
  const found = conversationsOf(world, user).find(({ conversation_id }) => conversation_id === id)
  if (!found) throw new Refused(404, "Conversation not found")
  return found
}

export function conversations(world: World) {
  const routes = new Hono<SessionEnv>()
  const chosen = (c: Context<SessionEnv>) =>
    conversationNamed(world, c.get("user"), c.req.param("id"))
  const listed = ({ messages: _, ...rest }: Conversation) => rest

  routes.get("/conversations", (c) =>
    c.json({
      items: conversationsOf(world, c.get("user"))
        .filter(({ status }) => status === "active")
        .sort((one, other) => (one.updated_at < other.updated_at ? 1 : -1))
        .map(listed),
    }),
  )
  routes.get("/conversations/:id/messages", (c) =>
    c.json({ items: chosen(c).messages.slice(-Number(c.req.query("limit") ?? 50)) }),
  )
  routes.patch("/conversations/:id", async (c) => {
    const { title, status } = await c.req.json()
    const conversation = chosen(c)
    if (title !== undefined) conversation.title = String(title)
    if (status === "archived") conversation.status = status
    return c.json(listed(conversation))
  })
  return routes
}
