import { queryOptions } from "@tanstack/react-query"
import { client } from "@/core/http"

export interface CreditsBalance {
  /** A hundred credits are one euro. */
  balance: number
  grade?: string
  next_grant?: { amount: number | string; date: string }
}

export interface CreditsHistoryItem {
  id: string
  amount: number
  description_i18n_key: string
  description_params?: Record<string, unknown>
  created_at: string
}

async function getCreditsBalance(): Promise<CreditsBalance | null> {
  const { data } = await client.get<Partial<CreditsBalance>>("/credits/balance")
  const { balance } = data
  return balance === undefined ? null : { ...data, balance }
}

async function getCreditsHistory(): Promise<CreditsHistoryItem[]> {
  const { data } = await client.get<{ items?: CreditsHistoryItem[] }>("/credits/history")
  // One odd movement doesn't take the others away.
  return (data.items ?? []).filter((item) => item?.description_i18n_key)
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
