import { useQuery } from "@tanstack/react-query"
import { getConsents, putConsents } from "@/core/consent"
import { readOf, useSendOnce } from "@/core/reads"
import { creditQueries } from "./credits"

const queryKey = ["consent"]

export function useConsents() {
  const query = useQuery({ queryKey, queryFn: () => getConsents(), staleTime: 30_000 })
  const change = useSendOnce({
    mutationFn: ({ type, granted }: { type: string; granted: boolean }) =>
      putConsents([{ consent_type: type, granted }]),
    // An agreement can earn credits. The switch waits for what the service says now.
    touches: [queryKey, creditQueries.all],
  })
  // No consent at all is an answer like any other.
  return { read: readOf(query, () => false), change }
}
