export interface ProvisionStatus {
  provisioned: boolean
  readyForClaim: boolean
  session_id?: string
  mac_address?: string
  status?: string
  error?: string
}

/** What is known while the service gives no answer. */
export const UNANSWERED: ProvisionStatus = { provisioned: false, readyForClaim: false }

const READY = ["provisioned", "claimed", "ready_for_claim", "pending_tenant"]

export type ServiceStatus = Partial<Record<keyof ProvisionStatus, unknown>> | null | undefined

/** The service names no session any more once somebody owns the controller. */
export const isClaimed = ({ status }: ProvisionStatus) => status?.toLowerCase() === "claimed"

const text = (value: unknown) => (typeof value === "string" && value ? value : undefined)

export function readProvisionStatus(answer: ServiceStatus): ProvisionStatus {
  const status = text(answer?.status)
  const ready = answer?.provisioned === true || READY.includes(status?.toLowerCase() ?? "")
  return {
    provisioned: ready,
    readyForClaim: ready,
    session_id: text(answer?.session_id),
    mac_address: text(answer?.mac_address),
    status,
    error: text(answer?.error),
  }
}
