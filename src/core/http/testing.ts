import { AxiosError, type AxiosResponse, type InternalAxiosRequestConfig } from "axios"
import { client } from "./client"

export interface SentRequest {
  /** Method and path, for example "GET /devices/mvp". */
  line: string
  token: string | undefined
  body: unknown
  params: unknown
}

/** What the service answers; a missing status is 200, and status 0 stands for a dead network. */
export interface FakeAnswer {
  status?: number
  data?: unknown
  headers?: Record<string, string>
}

type Answering = FakeAnswer | Promise<FakeAnswer>

/** Replaces the network below the HTTP client; gives the list of what has been sent. */
export function answerRequests(answer: (request: SentRequest) => Answering): SentRequest[] {
  const sent: SentRequest[] = []
  client.defaults.adapter = async (config) => {
    const request = describe(config)
    sent.push(request)
    const { status = 200, data, headers = {} } = await answer(request)
    if (status === 0) throw new AxiosError("Network Error", AxiosError.ERR_NETWORK, config)
    const response = { status, data, statusText: "", headers, config } as AxiosResponse
    if (status < 400) return response
    throw new AxiosError(`Request failed with status code ${status}`, "ERR", config, {}, response)
  }
  return sent
}

function describe(config: InternalAxiosRequestConfig): SentRequest {
  return {
    line: `${config.method?.toUpperCase()} ${config.url}`,
    token: config.headers.get("Authorization")?.toString().replace("Bearer ", ""),
    body: typeof config.data === "string" ? JSON.parse(config.data) : config.data,
    params: config.params,
  }
}

/** A token that the client accepts, told apart by its name. */
export function fakeToken(name: string): string {
  return `header-of-token.${name}.signature`
}
