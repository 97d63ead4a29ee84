import { isEndToEndMode } from "@/core/config"
import { type ApiRequestOptions, client } from "@/core/http"

const PATH = "/account/deletion"
const DEMO_GRACE_MS = 30 * 24 * 60 * 60_000

export interface AccountDeletionStatus {
  status: "none" | "pending" | "purging"
  purge_at: string | null
  request_id: string | null
}

export const NOT_DELETED: AccountDeletionStatus = {
  status: "none",
  purge_at: null,
  request_id: null,
}

let demo = NOT_DELETED

export async function fetchDeletionStatus(): Promise<AccountDeletionStatus> {
  if (isEndToEndMode()) return demo
  return (await client.get<AccountDeletionStatus>(PATH)).data
}

export async function requestAccountDeletion(
  reauthToken: string,
  options?: ApiRequestOptions,
): Promise<AccountDeletionStatus> {
  if (isEndToEndMode()) {
    const purge_at = new Date(Date.now() + DEMO_GRACE_MS).toISOString()
    demo = { status: "pending", purge_at, request_id: "e2e-deletion-request" }
    return demo
  }
  const body = { confirm: true, reauth_token: reauthToken }
  const { data } = await client.post<AccountDeletionStatus>(PATH, body, options)
  const { status, purge_at, request_id } = data
  return { status, purge_at, request_id }
}

export async function cancelAccountDeletion(): Promise<AccountDeletionStatus> {
  if (isEndToEndMode()) demo = NOT_DELETED
  else await client.delete(PATH)
  return NOT_DELETED
}
