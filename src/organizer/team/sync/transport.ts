import { contentOf, isHttpError } from "@/core/http"
import type { TeamAnswer } from "./model/answers"
import type { TeamOpBody } from "./model/operation"

interface TeamRequest {
  method: "GET" | "POST"
  url: string
  params?: object
  data?: object
  headers?: Record<string, string>
  /** Tells which statuses are answers and not failures. */
  validateStatus: (status: number) => boolean
}

export type SendTeamRequest = (request: TeamRequest) => Promise<{ status: number; data: unknown }>

const TEAM_API_BASE = "/organizer-team"
const CHANGES_AT_ONCE = 100

export type TeamTransport = ReturnType<typeof createTeamTransport>

/** Talks to the service about what is shared. It never throws. */
export function createTeamTransport(send: SendTeamRequest) {
  async function ask(
    method: TeamRequest["method"],
    path: string,
    rest: Pick<TeamRequest, "params" | "data" | "headers"> = {},
  ): Promise<TeamAnswer> {
    const url = `${TEAM_API_BASE}${path}`
    // A 401 stays a failure, so that the token is renewed before anybody hears of it.
    const validateStatus = (status: number) => status !== 401
    try {
      const answer = await send({ method, url, ...rest, validateStatus })
      const body = answer.status < 300 ? contentOf(answer) : answer.data
      return { kind: "response", response: { status: answer.status, body } }
    } catch (error) {
      const response = isHttpError(error) ? error.response : undefined
      if (typeof response?.status !== "number") return { kind: "network" }
      return { kind: "response", response: { status: response.status, body: response.data } }
    }
  }

  return {
    status: () => ask("GET", "/status"),
    consent: (noticeVersion: string) =>
      ask("POST", "/consent", { data: { notice_version: noticeVersion } }),
    /** Explicit when the user wants to stop, and not the service. */
    revoke: (generation: number, explicit: boolean) =>
      ask("POST", "/consent/revoke", { data: { generation, explicit } }),
    sendOp: (body: TeamOpBody) =>
      ask("POST", "/ops", { data: body, headers: { "Idempotency-Key": body.op_id } }),
    changes: (generation: number, after: number) =>
      ask("GET", "/changes", { params: { generation, after, limit: CHANGES_AT_ONCE } }),
    conflicts: (generation: number) => ask("GET", "/conflicts", { params: { generation } }),
  }
}
