import { randomUUID } from "node:crypto"
import type { Fault, SeenRequest } from "./faults"
import { type Account, emptyFile, type Mail, type User, type UserFile } from "./people"
import { Hub } from "./realtime"
import { NEWCOMER, NOTIFICATIONS, PASSWORD, PEOPLE } from "./seed"

/** Everything the service remembers, for as long as it runs. */
export interface World {
  accounts: Account[]
  users: User[]
  files: Map<string, UserFile>
  mails: Mail[]
  faults: Fault[]
  requests: SeenRequest[]
  hub: Hub
}

function seededPeople(): Pick<World, "accounts" | "users" | "files"> {
  const now = Date.now()
  const account = (uid: string, email: string, displayName: string): Account => ({
    uid,
    email,
    displayName,
    password: PASSWORD,
    emailVerified: true,
    createdAt: now - 90 * 86_400_000,
    lastLoginAt: now,
  })
  const users = PEOPLE.map(({ preferences: _, ...person }, index) => ({
    ...person,
    uid: `local-uid-${index + 1}`,
  }))
  const files = new Map(PEOPLE.map((person) => [person.id, emptyFile(person.preferences)]))
  for (const user of users) {
    const file = files.get(user.id)
    if (!file || user.tenant_id !== users[0]?.tenant_id) continue
    file.notifications = NOTIFICATIONS.map(({ hoursAgo, read, ...rest }) => {
      const created_at = new Date(now - hoursAgo * 3_600_000).toISOString()
      return { ...rest, id: randomUUID(), created_at, read_at: read ? created_at : null }
    })
  }
  return {
    accounts: [
      ...users.map((user) => account(user.uid, user.email, user.name)),
      account("local-uid-newcomer", NEWCOMER.email, NEWCOMER.displayName),
    ],
    users,
    files,
  }
}

function seededWorld(): Omit<World, "hub"> {
  return { ...seededPeople(), mails: [], faults: [], requests: [] }
}

export function createWorld(): World {
  return { ...seededWorld(), hub: new Hub() }
}

export function resetWorld(world: World) {
  Object.assign(world, seededWorld())
}

export function fileOf(world: World, user: User): UserFile {
  const known = world.files.get(user.id)
  if (known) return known
  const file = emptyFile()
  world.files.set(user.id, file)
  return file
}
