import type { Mail } from "../local-service/account/mail"
import type { chatBehaviourOf } from "../local-service/assistant/chat"
import type { DeviceSwitches } from "../local-service/devices/control"
import type { Controller } from "../local-service/devices/controller"
import type { Values } from "../local-service/devices/setpointRules"
import type { Fault, SeenRequest } from "../local-service/faults"
import type { Notification } from "../local-service/notifications/inbox"

/**
 * Steers a running local service. `url` is the service's own address or the app's, which passes
 * these calls on. A user is named by e-mail address; without one, everybody is meant. A device is
 * named by its name or either of its ids.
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

  const change = (device: string, switches: DeviceSwitches) =>
    call("PATCH", `/devices/${encodeURIComponent(device)}`, switches)

  return {
    /** Any `/__local` route, for what has no name here. */
    call,

    /** Forgets everything that happened and goes back to the seeds. */
    reset: () => call("POST", "/reset"),

    /** This much later, tokens have expired and the rooms have a longer history. */
    letTimePass: (ms: number) => call("POST", "/time", { ms }),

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
    /** Lies over the app's built-in marketing configuration from the next start on. */
    advertise: (marketing: object) => call("PUT", "/marketing", marketing),
    /** The phones that would get this user's push messages. */
    pushTokens: (user: string) => call<string[]>("GET", `/push/${encodeURIComponent(user)}`),
    dropSockets: (user?: string) => call("POST", "/sockets/drop", { user }),

    /** How the assistant answers from now on, and how its next answers go wrong. */
    assistant: (behaviour: Partial<ReturnType<typeof chatBehaviourOf>>) =>
      call("PATCH", "/assistant", behaviour),
    /** What the next recordings are heard to say. */
    hears: (...transcripts: string[]) => call("PATCH", "/voice", { transcripts }),

    device: (device: string) =>
      call<Pick<Controller, "id" | "device_id" | "targets" | "reported" | "relays" | "alarms">>(
        "GET",
        `/devices/${encodeURIComponent(device)}`,
      ),
    /** Pulls the plug; with `forMs`, as if that long ago. */
    silence: (device: string, forMs = 0) =>
      change(device, { silent: true, lastReportAt: Date.now() - forMs }),
    plugIn: (device: string) => change(device, { silent: false }),
    /** How long the controller takes to confirm a command; null: it never does. */
    confirmAfter: (device: string, confirmAfterMs: number | null) =>
      change(device, { confirmAfterMs }),
    /** Decides the results of the next commands, in order. */
    nextCommands: (device: string, ...fates: Controller["fates"]) => change(device, { fates }),
    /** Fixes readings (temperature, humidity, co2_ppm, wifi_rssi …); an empty object frees them. */
    setReadings: (device: string, readings: Record<string, unknown>) =>
      change(device, { readings }),
    /** Somebody turns the knobs at the controller itself. */
    changeAtDevice: (device: string, reported: Values) => change(device, { reported }),
    firmwareUpdate: (
      device: string,
      firmwareOutcome: Controller["firmwareOutcome"],
      stepMs = 700,
    ) => change(device, { firmwareOutcome, firmwareStepMs: stepMs }),
    restartTakes: (device: string, restartMs: number) => change(device, { restartMs }),
    /** More controllers for a user's tenant, the demo's by default, and how often all of them report. */
    addDevices: (count: number, reportEveryMs?: number, user?: string) =>
      call("POST", "/devices", { count, reportEveryMs, user }),
  }
}

export type ServiceControl = ReturnType<typeof serviceAt>
