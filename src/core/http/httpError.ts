import { AxiosError, type AxiosResponse, isAxiosError } from "axios"

/** The `detail` of a failed answer: a message for the user, or an object naming the failure. */
export type ApiErrorDetail = string | { error_code?: string; [member: string]: unknown }
export type HttpError = AxiosError<{ detail?: ApiErrorDetail } | undefined>

export function isHttpError(error: unknown): error is HttpError {
  return isAxiosError(error)
}

/** The service may have done what was asked: nothing, or only a gateway's failure, came back. */
export const isAnswerLost = (error: unknown): boolean =>
  isHttpError(error) && (error.response?.status ?? 500) >= 500

export const WEB_PAGE_ANSWERED = "web-page-answered"

/** Something else, mostly a web page, answered in the service's place. */
export function isWebPageAnswer(error: unknown): boolean {
  return isHttpError(error) && error.message === WEB_PAGE_ANSWERED
}

/** What the service answered. Bare text where data is due comes from something on the way to it. */
export function contentOf<Answer>({ data }: Pick<AxiosResponse<Answer>, "data">): Answer {
  if (typeof data === "string" && data) {
    throw new AxiosError(WEB_PAGE_ANSWERED, AxiosError.ERR_NETWORK)
  }
  return data
}

function hide(target: object, member: string, value: unknown) {
  Object.defineProperty(target, member, { value, enumerable: false, configurable: true })
}

/** Leaves nothing in the error that would put a token or a request body into a log. */
export function hideRequest(error: HttpError): HttpError {
  const { url, method, __caldrimoBoundIdentity } = error.config ?? {}
  const config = { url, method, __caldrimoBoundIdentity }
  for (const carrier of [error, error.response]) {
    if (!carrier) continue
    hide(carrier, "config", config)
    hide(carrier, "request", undefined)
  }
  hide(error, "toJSON", () => ({
    name: error.name,
    message: error.message,
    code: error.code,
    status: error.response?.status,
    method,
    url,
  }))
  return error
}
