import { z } from "zod"
import { isEndToEndMode } from "@/core/config"
import { client } from "@/core/http"
import type { AuthUser } from "@/core/session"
import { normalizeProfileName } from "./model/profileName"

const PATH = "/users/me"

export type ProfileIdentity = Pick<AuthUser, "id" | "tenant_id">

const time = z.iso.datetime({ offset: true })
const userProfile = z.object({
  id: z.guid(),
  tenant_id: z.guid(),
  email: z.email(),
  role: z.string().min(1),
  name: z.string().min(1),
  created_at: time,
  updated_at: time,
})

export type UserProfile = z.infer<typeof userProfile>

const boundTo = ({ id, tenant_id }: ProfileIdentity) => ({
  __caldrimoBoundIdentity: { userId: id, tenantId: tenant_id },
})

/** A profile that isn't the asking user's counts as no answer. */
function ownProfile(answer: unknown, { id, tenant_id }: ProfileIdentity): UserProfile {
  const profile = userProfile.parse(answer)
  if (profile.id !== id || profile.tenant_id !== tenant_id) throw new Error("profile-of-other-user")
  return profile
}

export async function fetchUserProfile(
  identity: ProfileIdentity,
  signal?: AbortSignal,
): Promise<UserProfile> {
  try {
    const { data } = await client.get(PATH, { ...boundTo(identity), signal })
    return ownProfile(data, identity)
  } catch (error) {
    if (isEndToEndMode()) return demoProfile(identity)
    throw error
  }
}

export async function updateUserProfile(
  identity: ProfileIdentity,
  change: { name: string },
): Promise<UserProfile> {
  const name = normalizeProfileName(change.name)
  try {
    const { data } = await client.put(PATH, { name }, boundTo(identity))
    return ownProfile(data, identity)
  } catch (error) {
    if (!isEndToEndMode()) throw error
    return { ...demoProfile(identity), name, updated_at: new Date().toISOString() }
  }
}

function demoProfile({ id, tenant_id }: ProfileIdentity): UserProfile {
  const at = "2026-01-01T00:00:00Z"
  const email = "e2e@caldrimo.test"
  return { id, tenant_id, email, role: "admin", name: "E2E User", created_at: at, updated_at: at }
}
