import {
  type DefaultError,
  type UseMutationOptions,
  type UseMutationResult,
  useMutation,
} from "@tanstack/react-query"
import { SEND_ONCE } from "./queryClient"

type Options<Data, Failure, Variables, Context> = Omit<
  UseMutationOptions<Data, Failure, Variables, Context>,
  "retry" | "networkMode"
>

/** A change that is sent once and now, or fails: it never waits for the network or is repeated. */
export function useSendOnce<
  Data = unknown,
  Failure = DefaultError,
  Variables = void,
  Context = unknown,
>(
  options: Options<Data, Failure, Variables, Context>,
): UseMutationResult<Data, Failure, Variables, Context> {
  return useMutation({ ...options, ...SEND_ONCE })
}
