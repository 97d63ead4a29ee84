/*
 * Feeds the client malformed answers and events through a fake channel and checks what callers
 * see. Broken parts come out as defaults or are left out, and unreadable events don't reach the
 * listener.
 */
import { expect, it } from "vitest"
import { createLanClient } from "./client"
import type { LanReceiverEvent } from "./messages"

it("reads past what the shell reports oddly", async () => {
  // Replaced by the client's own listener once onEvent is called, so calling emit plays the shell.
  let emit = (_event: unknown) => {}
  const answers: Record<string, unknown> = {
    status: { available: true, networks: null, lastApplied: { kind: "apply" }, boot: {} },
    reconcile: { tasks: [null, { session: "s", domain: "areas", paths: ["a"] }, { paths: "a" }] },
    listIncoming: { warnings: null, domains: {} },
  }
  const client = createLanClient({
    call: async (operation: string) => ({ ok: true, value: answers[operation] }),
    onEvent(listener: (event: unknown) => void) {
      emit = listener
      return () => {}
    },
  })
  expect(await client.status()).toEqual({
    available: true,
    reconciling: false,
    networks: { candidates: [], defaultAddress: null },
    blocked: null,
    lastApplied: null,
    boot: null,
    undoable: [],
  })
  // Of the three tasks only the second has a session, a domain and a list of paths.
  expect((await client.reconcile()).tasks).toHaveLength(1)
  expect((await client.listIncoming()).warnings).toEqual([])

  const heard: LanReceiverEvent[] = []
  client.onEvent((event) => heard.push(event))
  const odd = [null, "stopped", { type: "tea" }, { type: "state", state: {} }, { type: "paired" }]
  for (const event of odd) emit(event)
  // The device isn't a text and desktop is absent, yet the event is kept, with "" and empty
  // warnings.
  emit({ type: "paired", sas: "1", device: { name: "Phone" } })
  expect(heard).toEqual([{ type: "paired", sas: "1", device: "", desktop: { warnings: [] } }])
})
