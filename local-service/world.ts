/*
 * Builds the service's in-memory state from the seed and can return it to that state while
 * running. createWorld joins a seeded world with a new hub, and resetWorld writes fresh seeded
 * values into the same object, so code holding a reference sees the reset. User files missing from
 * the seed are added on first use by fileOf.
 */
import { randomUUID } from "node:crypto"
import type { ScheduledAction } from "./endpoints/scheduledActions"
import type { Tag, TagLink } from "./endpoints/tags"
import type { Fault, SeenRequest } from "./faults"
import { type Account, emptyFile, type Mail, type User, type UserFile } from "./people"
import { Hub } from "./realtime"
import { DEVICES, NEWCOMER, NOTIFICATIONS, PASSWORD, PEOPLE, PROPOSALS, TAGGED, TAGS } from "./seed"
import type { Controller } from "./simulation/controller"
import { controllerFromSeed } from "./simulation/fromSeed"

/** Everything the service remembers, for as long as it runs. */
export interface World {
  accounts: Account[]
  users: User[]
  files: Map<string, UserFile>
  mails: Mail[]
  faults: Fault[]
  requests: SeenRequest[]
  /**
   * Left out of seededWorld, so a reset keeps the same hub.
   */
  hub: Hub
  controllers: Controller[]
  reportEveryMs: number
  tags: Tag[]
  tagLinks: TagLink[]
  scheduledActions: ScheduledAction[]
  /** Tenant and slug of each extension that is switched on. */
  extensions: Set<string>
  /** What the operator changes in the app's built-in marketing configuration. */
  marketing: object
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
  // Preferences are split off here and go into the user's file instead. The uid follows the order
  // of PEOPLE: the first person gets local-uid-1.
  const users = PEOPLE.map(({ preferences: _, ...person }, index) => ({
    ...person,
    uid: `local-uid-${index + 1}`,
  }))
  const files = new Map(PEOPLE.map((person) => [person.id, emptyFile(person.preferences)]))
  for (const user of users) {
    const file = files.get(user.id)
    // Only users in the first person's tenant receive the seeded notifications.
    if (!file || user.tenant_id !== users[0]?.tenant_id) continue
    // Times count back from now, so hoursAgo 2 gives a created_at two hours before seeding. Ids
    // are drawn per user, so two users never share a notification id.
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

function seededLinks(tags: Tag[]): TagLink[] {
  return TAGGED.flatMap(([slug, devices]) => {
    const tag = tags.find((candidate) => candidate.slug === slug)
    // Also stops at a tag without a tenant, since the links copy its tenant_id.
    if (!tag?.tenant_id) throw new Error(`The seed has no tag ${slug}`)
    const { tag_id, tenant_id } = tag
    return devices.map((entity_id) => ({
      link_id: randomUUID(),
      tag_id,
      tenant_id,
      entity_type: "device",
      entity_id,
      entity_subref: null,
      version: 1,
      created_at: new Date().toISOString(),
    }))
  })
}

function seededWorld(): Omit<World, "hub"> {
  // A copy, so that edits to tags at run time do not reach TAGS and a later reset starts from the
  // unchanged seed.
  const tags = structuredClone(TAGS)
  const tenant_id = PEOPLE[0]?.tenant_id ?? ""
  return {
    ...seededPeople(),
    mails: [],
    faults: [],
    requests: [],
    controllers: DEVICES.map(controllerFromSeed),
    reportEveryMs: 2000,
    tags,
    tagLinks: seededLinks(tags),
    scheduledActions: PROPOSALS.map((proposal) => ({
      ...proposal,
      scheduled_action_id: randomUUID(),
      tenant_id,
      conversation_id: randomUUID(),
      proposed_by: "assistant",
      created_at: new Date().toISOString(),
      expires_at: new Date(Date.now() + 3_600_000).toISOString(),
    })),
    extensions: new Set(),
    marketing: {},
  }
}

export function createWorld(): World {
  return { ...seededWorld(), hub: new Hub() }
}

export function resetWorld(world: World) {
  // Replaces the arrays, maps and sets rather than emptying them: one taken from the world before
  // a reset is stale afterwards, and randomly drawn ids change.
  Object.assign(world, seededWorld())
}

export function fileOf(world: World, user: User): UserFile {
  const known = world.files.get(user.id)
  if (known) return known
  // Stored before it is returned, so later calls get the same object and changes to it last.
  const file = emptyFile()
  world.files.set(user.id, file)
  return file
}
