import type { AxiosRequestConfig, AxiosResponse } from "axios"
import { BUILD_CONFIG } from "@/core/config"
import { client } from "@/core/http"
import { i18n } from "@/i18n"
import { usableAccessToken } from "./accessToken"

export const aiUrl = (path: string) => `${BUILD_CONFIG.AI_URL ?? ""}${path}`

/** What the service answered: a web page, such as a hotel's sign-in, is no answer of its. */
export function contentOf<Answer>({ data }: AxiosResponse<Answer>): Answer {
  if (typeof data === "string" && data) throw new Error(i18n.t("ai_chat.stream_err_network"))
  return data
}

/** A plain request to the assistant's service, by its path there; gives the answer's content. */
export async function askAi<Answer>(
  method: "GET" | "POST" | "PUT" | "PATCH" | "DELETE",
  path: string,
  options: Omit<AxiosRequestConfig, "method" | "url"> = {},
): Promise<Answer> {
  await usableAccessToken()
  return contentOf(await client.request<Answer>({ ...options, method, url: aiUrl(path) }))
}
