/*
 * Turns one question into a sealed request and the receipt that describes it. The envelope is
 * built and limited first, then digested, and the receipt takes its tools from the sealed result,
 * so what is read and what is sent can't differ there. If the conversation changes later, the
 * request is sealed again while the receipt stays.
 */
import type { EntityReference } from "@/assistant/context/screen"
import type { ProviderMode } from "@/assistant/conversation/provider"
import { canonicalJsonStrict, sha256Hex } from "@/core/digest"
import {
  buildCloudRequestEnvelope,
  type CloudRequestEnvelope,
  type Period,
  type TurnContext,
} from "./model/envelope"
import { buildPreUseReceipt, type ContextReceipt } from "./model/receipts"

export type SealedEnvelope = Readonly<CloudRequestEnvelope & { requestDigest: string }>

/** What the grower reads before anything is sent. */
export interface ReceiptView {
  phase: "PREVIO"
  providerMode: ProviderMode
  tab: string
  entity: EntityReference | null
  period: Period | null
  approvedTools: string[]
  /** A text, or the key of one. */
  possibleCost?: string
  messagePreview: string
}

export interface PreparedCloudRequest {
  request: SealedEnvelope
  view: ReceiptView
  contextReceipt: ContextReceipt
  fingerprint: string
}

const PREVIEW_LENGTH = 160

/**
 * The digest is taken over the envelope without the digest itself, so an old one must be removed
 * before sealing again. The freeze is shallow and guards the top-level members.
 */
async function seal(envelope: CloudRequestEnvelope): Promise<SealedEnvelope> {
  const requestDigest = await sha256Hex(canonicalJsonStrict(envelope))
  return Object.freeze({ ...envelope, requestDigest })
}

export async function prepareCloudRequest(
  context: TurnContext,
  possibleCost?: string,
): Promise<PreparedCloudRequest> {
  const { tab, entity, period, providerMode, message } = context
  const request = await seal(buildCloudRequestEnvelope(context))
  // The fingerprint repeats the request's digest, and both have to change together. A message of
  // 200 characters shows its first 160 in the view, while the request carries it whole.
  return {
    request,
    view: {
      phase: "PREVIO",
      providerMode,
      tab,
      entity,
      period,
      approvedTools: request.approved_tools,
      possibleCost,
      messagePreview: message.slice(0, PREVIEW_LENGTH),
    },
    contextReceipt: buildPreUseReceipt({
      tab,
      entities: entity ? [entity] : [],
      period,
      tools: request.approved_tools,
      provider: "cloud",
    }),
    fingerprint: request.requestDigest,
  }
}

/** For a question that the service refused after it had opened a conversation for it. */
export async function rebindCloudRequest(
  prepared: PreparedCloudRequest,
  conversationId: string,
): Promise<PreparedCloudRequest> {
  const { requestDigest: _, ...envelope } = prepared.request
  const request = await seal({ ...envelope, conversation_id: conversationId })
  return { ...prepared, request, fingerprint: request.requestDigest }
}
