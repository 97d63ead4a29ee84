import { z } from "zod"
import { isEndToEndMode } from "@/core/config"
import { type ApiRequestOptions, client } from "@/core/http"

const PATH = "/account/deletion"
const DEMO_GRACE_MS = 30 * 24 * 60 * 60_000

const deletionStatus = z.object({
  status: z.enum(["none", "pending", "purging"]),
  purge_at: z.string().nullable().default(null),
  request_id: z.string().nullable().default(null),
})

export type AccountDeletionStatus = z.infer<typeof deletionStatus>

const NOT_DELETED: AccountDeletionStatus = {
  status: "none",
  purge_at: null,
  request_id: null,
}

let demo = NOT_DELETED

export async function fetchDeletionStatus(
  options?: ApiRequestOptions,
): Promise<AccountDeletionStatus> {
  if (isEndToEndMode()) return demo
  return deletionStatus.parse((await client.get(PATH, options)).data)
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
  return deletionStatus.parse((await client.post(PATH, body, options)).data)
}

export async function cancelAccountDeletion(
  options?: ApiRequestOptions,
): Promise<AccountDeletionStatus> {
  if (isEndToEndMode()) demo = NOT_DELETED
  else await client.delete(PATH, options)
  return NOT_DELETED
}
