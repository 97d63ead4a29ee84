import { queryOptions } from "@tanstack/react-query"
import { z } from "zod"
import { readableRecords } from "@/core/answers"
import { client } from "@/core/http"

const creditsBalance = z.object({
  /** A hundred credits are one euro. */
  balance: z.number(),
  grade: z.string().optional().catch(undefined),
  next_grant: z
    .object({ amount: z.union([z.number(), z.string()]), date: z.string() })
    .optional()
    .catch(undefined),
})
export type CreditsBalance = z.infer<typeof creditsBalance>

const creditsHistoryItem = z.object({
  id: z.union([z.string(), z.number()]).transform(String),
  amount: z.number(),
  description_i18n_key: z.string().min(1),
  description_params: z.record(z.string(), z.unknown()).optional().catch(undefined),
  created_at: z.string(),
})
export type CreditsHistoryItem = z.infer<typeof creditsHistoryItem>

async function getCreditsBalance(): Promise<CreditsBalance | null> {
  const { data } = await client.get("/credits/balance")
  return data.balance === undefined ? null : creditsBalance.parse(data)
}

async function getCreditsHistory(): Promise<CreditsHistoryItem[]> {
  const { data } = await client.get("/credits/history")
  return readableRecords(creditsHistoryItem, data.items ?? [])
}

export const creditQueries = {
  all: ["credits"] as const,
  balance: () =>
    queryOptions({
      queryKey: [...creditQueries.all, "balance"],
      queryFn: getCreditsBalance,
      staleTime: 30_000,
    }),
  history: () =>
    queryOptions({
      queryKey: [...creditQueries.all, "history"],
      queryFn: getCreditsHistory,
      staleTime: 30_000,
    }),
}
