/** What a part of the device answers when a refusal has to keep its code on the way to the page. */
export type Reply<Value = unknown> =
  { ok: true; value: Value } | { ok: false; code: string; message: string; reason?: string }

export class Refusal extends Error {
  readonly code: string
  readonly reason?: string

  constructor(code: string, reason?: string) {
    super(reason ?? code)
    this.code = code
    this.reason = reason
  }
}

export async function replyOf<Value>(work: () => Value | Promise<Value>): Promise<Reply<Value>> {
  try {
    return { ok: true, value: await work() }
  } catch (error) {
    const { code = "INTERNAL", reason, message } = error as Refusal
    return { ok: false, code, message, reason }
  }
}
