/*
 * Holds an inbox and a set of push tokens for each user, and delivers new notifications. An inbox
 * is seeded when it is first read, with ages counted back from that moment. notify then puts new
 * entries at the front and rings the user's hub with the same object.
 */
import { randomUUID } from "node:crypto"
import { GREEN_ROOM } from "../ids"
import type { World } from "../memory"
import { rememberedForUser, type User } from "../people"
import { hubOf } from "../realtime"

export interface Notification {
  id: string
  level: "info" | "warning" | "critical"
  event_type: string
  title: string
  body: string
  read_at: string | null
  created_at: string
}

/**
 * Newest first, the order that notify keeps up by adding at the front.
 */
const NOTIFICATIONS = [
  {
    hoursAgo: 2,
    level: "warning",
    event_type: "alarm",
    title: "Humidity high in Flower tent",
    body: "The relative humidity stayed above 70 % for ten minutes.",
    read: false,
  },
  {
    hoursAgo: 26,
    level: "info",
    event_type: "firmware",
    title: "Firmware update available",
    body: "Version 2.4.1 of the controller firmware can be installed.",
    read: false,
  },
  {
    hoursAgo: 75,
    level: "info",
    event_type: "welcome",
    title: "Welcome to Caldrimo",
    body: "Your controllers report here as soon as they are online.",
    read: true,
  },
] as const

/**
 * Users of other tenants start with an empty inbox. For the rest, hoursAgo 2 becomes a time
 * 7,200,000 ms before now, and an entry already read gets its creation time as read_at.
 */
function seededFor(user: User): Notification[] {
  if (user.tenant_id !== GREEN_ROOM) return []
  return NOTIFICATIONS.map(({ hoursAgo, read, ...rest }) => {
    const created_at = new Date(Date.now() - hoursAgo * 3_600_000).toISOString()
    return { ...rest, id: randomUUID(), created_at, read_at: read ? created_at : null }
  })
}

export const inboxOf = rememberedForUser(seededFor)

/** Phones that receive push messages. */
export const pushTokensOf = rememberedForUser(() => new Set<string>())

export function notify(
  world: World,
  users: User[],
  content: Pick<Notification, "level" | "event_type" | "title" | "body">,
) {
  for (const user of users) {
    const notification: Notification = {
      ...content,
      id: randomUUID(),
      read_at: null,
      created_at: new Date().toISOString(),
    }
    // Reading the inbox seeds it if need be, so the new entry lands above the samples.
    inboxOf(world, user).unshift(notification)
    hubOf(world).ring(user.id, notification)
  }
}
