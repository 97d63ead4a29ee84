/*
 * Turns the native plugin's replies back into what the page expects: values, or errors thrown with
 * their code.
 */
import type { CallDevice } from "../deviceOverHttp"
import type { Reply } from "./reply"

/** The phone's copy plugin. Its camera reads whatever code a desktop of the same network shows. */
export function createRedIvav(
  device: CallDevice,
  onProgress: (progress: { sent: number; total: number }) => void,
) {
  async function ask<Value>(method: string, options?: object): Promise<Value> {
    const reply = (await device("redIvav", method, options)) as Reply<Value>
    if (reply.ok) return reply.value
    const { message, code, reason } = reply
    // The reason goes under data, so a caller finds the code on the error itself and the detail
    // one level below.
    throw Object.assign(new Error(message), { code, data: { reason } })
  }

  return {
    cancel: () => device("redIvav", "cancel"),
    scanAndPair: (options: object) => ask("scanAndPair", options),
    awaitAccepted: () => ask("awaitAccepted"),
    async send({ session }: { session: string }) {
      // The total of 1 merely lets the loop begin; the first reply brings the real one.
      let progress = { sent: 0, total: 1 }
      while (progress.sent < progress.total) {
        progress = await ask("sendNext", { session, sent: progress.sent })
        onProgress(progress)
      }
      return { files: progress.sent, missing: 0 }
    },
    awaitOutcome: () => ask("awaitOutcome"),
  }
}
