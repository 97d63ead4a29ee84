import type { AxiosRequestConfig } from "axios"
import { BUILD_CONFIG } from "@/core/config"
import { client, contentOf, isWebPageAnswer } from "@/core/http"
import { i18n } from "@/i18n"
import { usableAccessToken } from "./accessToken"

export const aiUrl = (path: string) => `${BUILD_CONFIG.AI_URL ?? ""}${path}`

/** A plain request to the assistant's service, by its path there; gives the answer's content. */
export async function askAi<Answer>(
  method: "GET" | "POST" | "PUT" | "PATCH" | "DELETE",
  path: string,
  options: Omit<AxiosRequestConfig, "method" | "url"> = {},
): Promise<Answer> {
  await usableAccessToken()
  try {
    return contentOf(await client.request<Answer>({ ...options, method, url: aiUrl(path) }))
  } catch (error) {
    throw isWebPageAnswer(error) ? new Error(i18n.t("ai_chat.stream_err_network")) : error
  }
}
