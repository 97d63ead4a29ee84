import { useState } from "react"
import { z } from "zod"
import { useAuthStore } from "@/core/session"
import { kvStorage } from "@/core/storage"

const template = z.object({ id: z.string(), title: z.string(), prompt: z.string() })

export type PromptTemplate = z.infer<typeof template>

/** Once held the templates of whoever used the device. */
const SHARED_KEY = "ai-chat-custom-templates"

function keyOfUser(): string {
  const { user } = useAuthStore.getState()
  return user ? `${SHARED_KEY}:${user.tenant_id}:${user.id}` : SHARED_KEY
}

function readList(key: string): PromptTemplate[] {
  const stored = kvStorage.get(key)
  return Array.isArray(stored) ? stored.flatMap((one) => template.safeParse(one).data ?? []) : []
}

/** The first user to sign in takes over what was kept for everybody. */
export function readOwnTemplates(): PromptTemplate[] {
  const key = keyOfUser()
  const shared = key === SHARED_KEY ? [] : readList(SHARED_KEY)
  if (shared.length === 0) return readList(key)
  const all = [...readList(key), ...shared]
  if (!kvStorage.set(key, all)) return readList(key)
  kvStorage.remove(SHARED_KEY)
  return all
}

export function useOwnTemplates() {
  const [templates, setTemplates] = useState(readOwnTemplates)
  const store = (next: PromptTemplate[]) => {
    const isStored = kvStorage.set(keyOfUser(), next)
    if (isStored) setTemplates(next)
    return isStored
  }
  return {
    templates,
    // Both read anew: another tab may have changed them.
    /** False when the device has no room for it. */
    add: (title: string, prompt: string) =>
      store([...readOwnTemplates(), { id: `custom-${Date.now()}`, title, prompt }]),
    remove: (id: string) => store(readOwnTemplates().filter((template) => template.id !== id)),
  }
}
