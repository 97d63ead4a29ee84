import type { Fault, SeenRequest } from "../local-service/faults"
import type { Mail, Notification } from "../local-service/people"

/**
 * Steers a running local service. `url` is the service's own address or the app's, which passes
 * these calls on. A user is named by e-mail address; without one, everybody is meant.
 */
export function serviceAt(url: string) {
  const call = async <Answer = unknown>(method: string, path: string, body?: object) => {
    const response = await fetch(`${url}/__local${path}`, {
      method,
      headers: { "content-type": "application/json" },
      body: body && JSON.stringify(body),
    })
    if (!response.ok) throw new Error(`${method} ${path}: ${await response.text()}`)
    return (await response.json()) as Answer
  }

  return {
    /** Forgets everything that happened and goes back to seed.ts. */
    reset: () => call("POST", "/reset"),

    /** Requests received so far, oldest first: by a part of the path, or "/an expression/". */
    requests: (path = "") =>
      call<SeenRequest[]>("GET", `/requests?path=${encodeURIComponent(path)}`),
    forgetRequests: () => call("DELETE", "/requests"),
    mails: () => call<Mail[]>("GET", "/mails"),

    /** A slow, failing or missing answer for the requests that match. */
    fault: (fault: Fault) => call("POST", "/faults", fault),
    clearFaults: () => call("DELETE", "/faults"),
    tenantNotFound: () =>
      call("POST", "/faults", {
        path: "/auth/firebase-token",
        times: 1,
        status: 401,
        detail: "Tenant 7d0c1f5e not found",
      } satisfies Fault),

    /** Access tokens issued until now get a 401; renewing them works. */
    expireTokens: (user?: string) => call("POST", "/sessions/expire", { user }),
    /** Access tokens get a 401, and so does their renewal. */
    revokeSessions: (user?: string) => call("POST", "/sessions/revoke", { user }),
    /** Everything but consent and sign-in answers 403 until the user accepts the terms. */
    demandTerms: (user?: string) => call("POST", "/terms", { user }),
    notify: (notification: Partial<Notification> & { user?: string }) =>
      call("POST", "/notifications", notification),
    dropSockets: (user?: string) => call("POST", "/sockets/drop", { user }),
  }
}

export type ServiceControl = ReturnType<typeof serviceAt>
