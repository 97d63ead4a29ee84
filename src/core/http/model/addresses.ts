export function isLocalOnly(url: string): boolean {
  return url.includes("/rooms") || url.includes("/room-3d")
}

/** The calls with which a user accepts the terms, or leaves, can't wait for the terms. */
export function mayWaitForTerms(url: string): boolean {
  return !/^\/(consent|auth|account)(\/|\?|$)/.test(url)
}

/** Encodes a value that comes from a record or an address as one segment of a request path. */
export function pathSegment(value: string): string {
  // Addresses resolve these two, encoded or not, so they would reach another endpoint.
  if (value === "." || value === "..") throw new Error("invalid-path-segment")
  return encodeURIComponent(value)
}

export interface PageAddress {
  protocol: string
  host: string
}

/** Where the service's live channels begin, beside its REST base address. */
export function channelsUrl(apiUrl: string, throughPage: boolean, page: PageAddress): string {
  if (throughPage) return `${page.protocol === "https:" ? "wss" : "ws"}://${page.host}/api/v1`
  const url = apiUrl.replace(/^http/, "ws").replace(/\/$/, "")
  return url.endsWith("/api/v1") ? url : `${url}/api/v1`
}
