import { useAuthStore } from "@/core/session"

export const NOBODY = "anon"

/** Whose choices and lines these are: never show them to another user. */
export function useHistoryOwnerKey(): string {
  return useAuthStore(({ user }) => (user ? `${user.tenant_id}:${user.id}` : NOBODY))
}
