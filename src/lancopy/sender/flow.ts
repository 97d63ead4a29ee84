/*
 * Runs one copy on the phone as a single promise: scan and pair, compare codes, write the bundle,
 * send it, wait for the desktop's outcome. `run` covers what precedes a session and removes its
 * folder afterwards, while `copyTo` takes the later stages in order. The answering methods don't
 * touch that sequence directly: they set shared flags, settle the code promise and call the native
 * cancel. The stages notice a cancel through `checkCancelled`, and `asked` turns native failures
 * into `SenderError`.
 */
import { LAN_DOMAINS, type LanDomain } from "@/lancopy/desktopLink"
import { SnapshotError } from "@/places/database"
import { type Pairing, readPairing, readSendProgress } from "./model/reports"
import type { LanSenderDeps } from "./senderDeps"
import { logSenderWarning, SenderError, type SkippedDomains, toSenderError } from "./senderError"
import { writeLanBundle } from "./writeBundle"

export type SenderEvent =
  | { type: "scanning" }
  | {
      type: "comparing"
      sas: string
      desktop: Pairing["desktop"]
      sending: LanDomain[]
      skipped: SkippedDomains
    }
  | { type: "code-confirmed" }
  | { type: "preparing" }
  | { type: "sending"; sent: number; total: number }
  | { type: "waiting" }

export interface SenderResult {
  domains: LanDomain[]
  files: number
  missing: number
  warnings: string[]
  /** "unknown": the connection was lost when the desktop already had everything. */
  outcome: "applying" | "unknown"
}

export type LanSenderFlow = ReturnType<typeof createLanSenderFlow>

/** One copy, from the desktop's code to the desktop's decision. It starts at once. */
export function createLanSenderFlow(
  deps: LanSenderDeps,
  selection: { areas: boolean },
  emit: (event: SenderEvent) => void,
) {
  const { native, files, versions, areasUserId } = deps
  const code = createCodeAnswer()
  let cancelled = false
  let declined = false
  let finished = false
  let awaitingCode = false
  let codeConfirmed = false

  // A cancel can't stop code that is between two awaits, so the stages call this before they begin
  // something new.
  const checkCancelled = () => {
    if (cancelled) throw new SenderError("CANCELLED_LOCALLY")
  }

  /** Lets nothing but a `SenderError` of a native call through. */
  async function asked<T>(call: Promise<T>): Promise<T> {
    try {
      return await call
    } catch (failure) {
      // A local cancel can itself make the native call fail, so the flag is looked at before the
      // failure's own code.
      checkCancelled()
      throw toSenderError(failure)
    }
  }

  // A failed native cancel is only logged, so callers can await this and still throw their own
  // error.
  async function abandon(): Promise<void> {
    await native.cancel().catch((error) => {
      logSenderWarning("no se pudo avisar al escritorio de que se abandona", error)
    })
  }

  async function run(): Promise<SenderResult> {
    if (!selection.areas || areasUserId === null) throw new SenderError("NOTHING_TO_SEND")
    // Both clean up after earlier runs and must come before pairing: `removeAll` would delete the
    // new session's folder too.
    await abandon()
    await files.removeAll()
    checkCancelled()
    emit({ type: "scanning" })
    const report = await asked(
      native.scanAndPair({ areasSchema: versions.areasSchema, areasUserId }),
    )
    const pairing = readPairing(report)
    if (!pairing) {
      await abandon()
      throw new SenderError("PROTOCOL")
    }
    try {
      return await copyTo(pairing)
    } finally {
      // Runs after success and failure alike. A failed removal is logged so that it doesn't
      // replace the result or the error.
      await files.remove(pairing.session).catch((error) => {
        logSenderWarning("no se pudo borrar la caché de la sesión", error)
      })
    }
  }

  async function copyTo({ session, sas, desktop }: Pairing): Promise<SenderResult> {
    checkCancelled()
    // Only the exact "ok" counts: `areas: "SCHEMA_MISMATCH"` is skipped with that reason, and a
    // missing `areas` with "UNAVAILABLE".
    const sending = LAN_DOMAINS.filter((domain) => desktop[domain] === "ok")
    const skipped = Object.fromEntries(
      LAN_DOMAINS.filter((domain) => !sending.includes(domain)).map((domain) => [
        domain,
        desktop[domain] ?? "UNAVAILABLE",
      ]),
    )
    if (sending.length === 0) {
      await abandon()
      throw new SenderError("NOTHING_TO_SEND", { skipped })
    }
    // Set before the event, because a listener may answer from inside `emit`.
    awaitingCode = true
    emit({ type: "comparing", sas, desktop, sending, skipped })
    // Needs the desktop's acceptance and the user's confirmation, in either order. After a decline
    // the flag picks the error, whichever promise rejected first.
    await Promise.all([asked(native.awaitAccepted()), code.given]).catch((failure) => {
      throw declined ? new SenderError("USER_DECLINED") : failure
    })
    awaitingCode = false

    checkCancelled()
    emit({ type: "preparing" })
    // Copied because `writeLanBundle` may push onto it.
    const warnings = [...desktop.warnings]
    const domains = await writeLanBundle(deps, session, checkCancelled, warnings).catch(
      async (error) => {
        // After a local cancel, `cancel` has already called `abandon`.
        if (!cancelled) await abandon()
        throw exportFailure(error)
      },
    )
    checkCancelled()
    const sent = await send(session)
    checkCancelled()
    emit({ type: "waiting" })
    return { domains, ...sent, warnings, outcome: await awaitOutcome() }
  }

  async function send(session: string): Promise<{ files: number; missing: number }> {
    emit({ type: "sending", sent: 0, total: 0 })
    // Registered before the sending starts, so that early reports aren't missed.
    const listener = await native
      .addListener("progress", (report) => {
        const progress = readSendProgress(report)
        if (progress && !cancelled) emit({ type: "sending", ...progress })
      })
      .catch(async (error) => {
        logSenderWarning("no se pudo registrar el oyente de progreso", error)
        await abandon()
        throw new SenderError("UNEXPECTED")
      })
    try {
      checkCancelled()
      const { files, missing } = await asked(native.send({ session }))
      return { files, missing }
    } finally {
      // A listener left behind would pass the progress of a later copy to this run's `emit`.
      await listener.remove().catch((error) => {
        logSenderWarning("no se pudo quitar el oyente de progreso", error)
      })
    }
  }

  async function awaitOutcome(): Promise<SenderResult["outcome"]> {
    let outcome: { state: string; reason?: string }
    try {
      outcome = await asked(native.awaitOutcome())
    } catch (error) {
      // Everything was sent by now, so a lost connection doesn't prove that the copy failed.
      if (error instanceof SenderError && error.code === "NETWORK_LOST") return "unknown"
      throw error
    }
    if (outcome.state === "applying") return "applying"
    throw new SenderError("DESKTOP_ENDED", { reason: outcome.reason })
  }

  const answerable = () => awaitingCode && !finished && !cancelled && !declined

  return {
    result: run().finally(() => {
      finished = true
    }),

    confirmCode(): void {
      if (!answerable() || codeConfirmed) return
      codeConfirmed = true
      code.confirm()
      emit({ type: "code-confirmed" })
    },

    declineCode(): void {
      // Still possible after a confirmation while the desktop hasn't accepted. The code promise is
      // settled by then, but `declined` turns a failure of the pending native call into
      // USER_DECLINED.
      if (!answerable()) return
      declined = true
      code.refuse(new SenderError("USER_DECLINED"))
      void abandon()
    },

    cancel(): void {
      if (finished || cancelled) return
      // Set before the refusal and the native cancel, so that whatever fails because of them is
      // reported as CANCELLED_LOCALLY.
      cancelled = true
      code.refuse(new SenderError("CANCELLED_LOCALLY"))
      void abandon()
    },
  }
}

/**
 * The promise's executor runs at once, so the empty functions are replaced before the return. The
 * first answer settles it and later ones do nothing.
 */
function createCodeAnswer() {
  let confirm = () => {}
  let refuse = (_error: SenderError) => {}
  const given = new Promise<void>((resolve, reject) => {
    confirm = resolve
    refuse = reject
  })
  // The user may cancel before anybody waits for the answer.
  given.catch(() => undefined)
  return { given, confirm, refuse }
}

function exportFailure(error: unknown): SenderError {
  if (error instanceof SenderError) return error
  if (error instanceof SnapshotError && error.code === "SNAPSHOT_TIMEOUT") {
    return new SenderError("SNAPSHOT_TIMEOUT")
  }
  logSenderWarning("fallo imprevisto al exportar", error)
  return new SenderError("UNEXPECTED")
}
