/*
 * Plays the phone's native side of a copy: it waits for a code, pairs with the desktop behind it
 * and sends the files that the page has put into the cache folder. The page drives it step by
 * step, and the desktop answers through promises for its acceptance and its outcome. Cancelling
 * breaks off whatever is being waited for.
 */
import { readFileSync } from "node:fs"
import { join } from "node:path"
import type { LanNetwork, PairedDesktop } from "./network.ts"
import { Refusal, replyOf } from "./reply.ts"

interface Outcome {
  state: string
  reason?: string
}

/** The phone's end of a copy, on its cache folder. */
export function createPhoneSender(cacheFolder: string, network: LanNetwork) {
  let desktop: PairedDesktop | null = null
  let accepted = later<void>()
  let decided = later<Outcome>()
  let left = later<never>()
  let waiting: string[] = []

  const orLeft = <Value>(work: Promise<Value>) => Promise.race([work, left.promise])

  function paired(): PairedDesktop {
    if (!desktop) throw new Refusal("SESSION_ENDED")
    return desktop
  }

  return {
    cancel() {
      // Rejecting ends the waits that are under way. The promise is then replaced, or the next
      // scan would fail at once with the old cancellation.
      left.reject(new Refusal("CANCELLED_LOCALLY"))
      left = later()
      desktop?.leave()
      desktop = null
    },

    scanAndPair: (offer: { areasSchema?: number; areasUserId?: string }) =>
      replyOf(async () => {
        // These promises belong to one pairing, so news from an earlier desktop can't settle those
        // of a later one. They replace the shared ones after a code was read, which a cancelled
        // scan doesn't reach.
        const own = { accepted: later<void>(), decided: later<Outcome>() }
        const code = await orLeft(network.readCode())
        accepted = own.accepted
        decided = own.decided
        desktop = code.pair({
          name: "Fake phone",
          ...offer,
          accepted: own.accepted.resolve,
          decided: own.decided.resolve,
          failed(why) {
            own.accepted.reject(why)
            own.decided.reject(why)
          },
        })
        const { session, sas, verdict } = desktop
        return { session, sas, desktop: { name: "Fake desktop", warnings: [], areas: verdict } }
      }),

    awaitAccepted: () => replyOf(() => orLeft(accepted.promise)),

    /** Sends the next file; the page asks until all are sent. */
    sendNext: ({ session, sent }: { session: string; sent: number }) =>
      replyOf(() => {
        const read = (name: string) => readFileSync(join(cacheFolder, "lan-sync", session, name))
        const to = paired()
        if (sent === 0) {
          const manifest = read("draft.json").toString()
          const media: { name?: string }[] = JSON.parse(manifest).domains.areas.files
          // Photos without a name are skipped, as flatMap drops the empty array. The order is kept
          // between calls, because the count of sent files is the index of the next one.
          waiting = ["areas.json", ...media.flatMap(({ name }) => name ?? [])]
          to.announce(manifest)
        }
        to.receive(waiting[sent]!, read(waiting[sent]!))
        // With two files, the call with sent 1 delivers the last one and also completes the copy.
        if (sent + 1 === waiting.length) to.complete()
        return { sent: sent + 1, total: waiting.length }
      }),

    awaitOutcome: () => replyOf(() => orLeft(decided.promise)),
  }
}

function later<Value>() {
  // The executor runs at once inside the constructor, so both functions are the real ones by the
  // time they are returned.
  let resolve = (_value: Value) => {}
  let reject = (_why: Refusal) => {}
  const promise = new Promise<Value>((onValue, onFailure) => {
    resolve = onValue
    reject = onFailure
  })
  // Often nobody waits any more.
  promise.catch(() => undefined)
  return { promise, resolve, reject }
}
