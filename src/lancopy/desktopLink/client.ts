/*
 * Wraps the desktop bridge's LAN channel in a client with one method per operation. Requests go
 * through a single helper that unwraps the reply or throws LanRequestError. Status, start details,
 * warnings, cleanup tasks and events pass through readers from the messages module before callers
 * get them, while other answers are passed on with the type the caller expects. Events take the
 * opposite way, from the channel to a listener.
 */
import { getDesktopBridge } from "@/core/platform"
import { LanRequestError } from "./errors"
import {
  type LanCapabilities,
  type LanConfirmation,
  type LanIncomingSummary,
  type LanMediaIntent,
  type LanReceiverEvent,
  readCleanup,
  readReceiverEvent,
  readReceiverStatus,
  readStartInfo,
  readWarnings,
} from "./messages"

type LanChannel = NonNullable<ReturnType<typeof getLanBridge>>

/**
 * A refused operation arrives as an ordinary value with ok false; call turns it into an exception.
 */
type Reply =
  { ok: true; value: unknown } | { ok: false; code: string; message: string; reason?: string }

export function getLanBridge() {
  // Null both without a desktop bridge and with one that has no LAN part, so callers have one case
  // to test.
  return getDesktopBridge()?.lan ?? null
}

export type LanClient = ReturnType<typeof createLanClient>

export function createLanClient(channel: LanChannel) {
  // Value is the caller's claim and isn't checked at run time, which is why answers that need a
  // reader are asked for as unknown. A rejection of the channel itself passes through as it is.
  async function call<Value = void>(operation: string, args?: object): Promise<Value> {
    const reply = (await channel.call(operation, args)) as Reply
    if (!reply.ok) throw new LanRequestError(reply.code, reply.message, reply.reason)
    return reply.value as Value
  }

  return {
    // An absent or empty address is left out of the arguments altogether.
    start: async (capabilities: LanCapabilities, address?: string) =>
      readStartInfo(
        await call<unknown>("start", address ? { capabilities, address } : { capabilities }),
      ),
    stop: () => call("stop"),
    cancel: () => call("cancel"),
    status: async () => readReceiverStatus(await call<unknown>("status")),
    acceptSas: () => call("acceptSas"),
    rejectSas: () => call("rejectSas"),
    async listIncoming(): Promise<LanIncomingSummary> {
      const summary = await call<LanIncomingSummary>("listIncoming")
      // The other members are kept as they came; only the warnings are read anew, so null becomes
      // an empty list.
      return { ...summary, warnings: readWarnings(summary.warnings) }
    },
    async readIncoming(hash: string, offset: number, length: number): Promise<Uint8Array> {
      const value = await call<{ data?: unknown } | null>("readIncoming", { hash, offset, length })
      // Only real bytes are returned, since readIncomingFile goes by the length and copies them
      // into its buffer. A null answer ends in the error below.
      if (value?.data instanceof Uint8Array) return value.data
      throw new LanRequestError("INTERNAL", "la lectura no devolvió bytes")
    },
    prepareStaging: (domain: string) => call<{ staging: string }>("prepareStaging", { domain }),
    // The mode is sent only when given, not as an undefined member.
    stagingReady: (domain: string, mode?: "add") =>
      call<{ size: number }>("stagingReady", mode ? { domain, mode } : { domain }),
    discardStaging: () => call("discardStaging"),
    mediaIntents: (domain: string, items: LanMediaIntent[]) =>
      call("mediaIntents", { domain, items }),
    cleanupMedia: (session: string, domain: string) => call("cleanupMedia", { session, domain }),
    reconcile: () => call<unknown>("reconcile").then(readCleanup),
    confirmApply: () => call<LanConfirmation>("confirmApply"),
    apply: (token: string) => call<unknown>("apply", { token }),
    abortApply: () => call("abortApply"),
    // Without domains the operation gets no arguments; an empty list is still sent as a list.
    confirmUndo: (domains?: string[]) =>
      call<LanConfirmation>("confirmUndo", domains && { domains }),
    undo: (token: string) => call<unknown>("undo", { token }),
    // Returns what the channel's onEvent returns. Each listener is wrapped separately, and events
    // that can't be read are dropped before it is called.
    onEvent: (listener: (event: LanReceiverEvent) => void) =>
      channel.onEvent((value) => {
        const event = readReceiverEvent(value)
        if (event) listener(event)
      }),
  }
}
