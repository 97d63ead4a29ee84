import { z } from "zod"
import { readableRecords } from "@/core/answers"

const text = z.string().catch("")
const maybeText = z.string().nullish().catch(null)

const tenantStatus = z.enum(["active", "inactive", "unavailable"])

export type TenantStatus = z.infer<typeof tenantStatus>

/** One extension as the service sends it. */
const extensionRecord = z.object({
  slug: z.string().min(1),
  name: z.string(),
  author: text,
  description: maybeText,
  category: text,
  version: text,
  tenant_status: tenantStatus.catch("unavailable"),
  icon_url: maybeText,
  /** The last two come with a single extension only. */
  screenshots_json: z.array(z.string()).nullish().catch(null),
  readme_md: maybeText,
})

export type ExtensionRecord = z.infer<typeof extensionRecord>

const listAnswer = z.object({ extensions: z.unknown().optional() })

export const readExtensions = (answer: unknown): ExtensionRecord[] =>
  readableRecords(extensionRecord, listAnswer.parse(answer).extensions ?? [])

/** Null where the service has nothing to tell. */
export const readExtension = (answer: unknown): ExtensionRecord | null =>
  answer ? extensionRecord.parse(answer) : null

export const EXTENSION_STATUS_ORDER: Record<TenantStatus, number> = {
  active: 0,
  inactive: 1,
  unavailable: 2,
}

/** Opened by a route of the app, or by a web page of its own over the whole screen. */
export type ExtensionOpenAction = { type: "navigate"; path: string } | { type: "overlay" }

const EXTENSION_OPEN_ACTIONS: Record<string, ExtensionOpenAction> = {
  logic_engine: { type: "navigate", path: "/logic" },
}

export function extensionAction(slug: string): ExtensionOpenAction | null {
  return Object.hasOwn(EXTENSION_OPEN_ACTIONS, slug) ? EXTENSION_OPEN_ACTIONS[slug]! : null
}
