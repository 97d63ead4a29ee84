/*
 * Reads and removes the assistant profile kept for one user on one device. Stored values are
 * validated again at every reading, so the result is either a normalized profile or null, and
 * `hasLocalAssistantProfile` follows the same rules.
 */
import type { SignedInIdentity } from "@/core/session"
import { kvStorage } from "@/core/storage"
import { validateAssistantName, validateInteractionStyle } from "./model/profileTexts"

/** A user on this installation. */
export interface DeviceIdentity extends SignedInIdentity {
  deviceId: string
}

/** How the on-device assistant is called and how it shall speak. */
export interface LocalAssistantProfile {
  assistantName: string
  interactionStyle?: string
}

/**
 * All three ids are part of the key, so a profile isn't found under another device id.
 */
const keyOf = ({ tenantId, userId, deviceId }: DeviceIdentity) =>
  `caldrimo-local-assistant-profile:${tenantId}:${userId}:${deviceId}`

export function getLocalAssistantProfile(identity: DeviceIdentity): LocalAssistantProfile | null {
  const stored = kvStorage.get<Record<string, unknown>>(keyOf(identity))
  if (typeof stored?.assistantName !== "string") return null
  const name = validateAssistantName(stored.assistantName)
  // A style that isn't a string counts as empty and is left out.
  const style = validateInteractionStyle(
    typeof stored.interactionStyle === "string" ? stored.interactionStyle : "",
  )
  // A style that is text but invalid, such as "a\nb", voids the whole profile, name included.
  if (!name.ok || !style.ok) return null
  return {
    assistantName: name.value,
    ...(style.value ? { interactionStyle: style.value } : {}),
  }
}

export const hasLocalAssistantProfile = (identity: DeviceIdentity) =>
  getLocalAssistantProfile(identity) !== null

export const removeLocalAssistantProfile = (identity: DeviceIdentity) =>
  kvStorage.remove(keyOf(identity))
