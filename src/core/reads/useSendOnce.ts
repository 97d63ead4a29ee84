import {
  type DefaultError,
  type QueryKey,
  type UseMutationOptions,
  type UseMutationResult,
  useMutation,
  useQueryClient,
} from "@tanstack/react-query"
import { SEND_ONCE } from "./queryClient"

interface Options<Data, Failure, Variables, Context>
  extends Omit<UseMutationOptions<Data, Failure, Variables, Context>, "retry" | "networkMode"> {
  /** What to read again afterwards. A change that succeeded waits for it. */
  touches?: readonly QueryKey[]
}

/** A change that is sent once and now, or fails: it never waits for the network or is repeated. */
export function useSendOnce<
  Data = unknown,
  Failure = DefaultError,
  Variables = void,
  Context = unknown,
>({
  touches = [],
  ...options
}: Options<Data, Failure, Variables, Context>): UseMutationResult<
  Data,
  Failure,
  Variables,
  Context
> {
  const cache = useQueryClient()
  const refresh = () =>
    Promise.all(touches.map((queryKey) => cache.invalidateQueries({ queryKey })))
  return useMutation({
    ...options,
    ...SEND_ONCE,
    onSuccess: async (...outcome) => {
      await options.onSuccess?.(...outcome)
      await refresh()
    },
    onError: (...outcome) => {
      // A lost answer doesn't tell whether the service acted.
      void refresh()
      return options.onError?.(...outcome)
    },
  })
}
