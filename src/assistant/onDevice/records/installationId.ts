import { kvStorage } from "@/core/storage"

const KEY = "caldrimo-local-ai-installation-id"

/** Made at first use, and as old as the app's storage. */
export function getLocalAiInstallationId(): string {
  const stored = kvStorage.getRaw(KEY)
  if (stored) return stored
  const made = crypto.randomUUID()
  kvStorage.setRaw(KEY, made)
  return made
}
