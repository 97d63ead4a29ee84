export type TenantStatus = "active" | "inactive" | "unavailable"

/** One extension as the service sends it. */
export interface ExtensionRecord {
  slug: string
  name: string
  author: string
  description?: string | null
  category: string
  version: string
  tenant_status: TenantStatus
  icon_url?: string | null
  /** The last two come with a single extension only. */
  screenshots_json?: string[] | null
  readme_md?: string | null
}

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
