/*
 * Runs the hook against a replaced HTTP adapter, so requests pass through the real client but
 * never reach a network. Reads are answered at once from `triggers`, while each change waits in
 * `held` until the test answers it with a status. That pause lets the tests look at what is shown
 * before the service has replied, and at which requests have been sent so far.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, renderHook, waitFor } from "@testing-library/react"
import type { ReactNode } from "react"
import { toast } from "sonner"
import { beforeEach, expect, it, vi } from "vitest"
import { client } from "@/core/http"
import { currentUpdate, type TriggerRecord } from "./model/trigger"
import { useDeviceTriggers } from "./useDeviceTriggers"

/**
 * `hold` is a member that the app doesn't know; the tests use it to see that it comes back
 * unharmed in an update.
 */
const stored = (subref: string): TriggerRecord => ({
  subref,
  kind: "alarm",
  display_name: subref,
  behavior: true,
  masters: [{ tag_id: "x", slug: "a" }],
  active: true,
  eval_config: { hold: 5 },
})

let triggers: unknown[]
let held: { url: string; body: Record<string, unknown>; answer: (status: number) => void }[]

beforeEach(() => {
  triggers = [stored("alarm:t1"), stored("alarm:hum")]
  held = []
  // The list is read at the time of the request, so a test can assign `triggers` anew to change
  // what the next read finds.
  client.defaults.adapter = async (config) => {
    const answered = { statusText: "", headers: {}, config }
    if (config.method === "get") return { ...answered, data: { triggers }, status: 200 }
    const body = JSON.parse(config.data)
    const status = await new Promise<number>((answer) =>
      held.push({ url: config.url ?? "", body, answer }),
    )
    // A replaced adapter has to reject by itself; the status alone would not make the request
    // fail.
    if (status >= 400) throw new Error("refused")
    return { ...answered, data: null, status }
  }
})

async function open() {
  // A new cache for each test, so no rows are left over from the one before.
  const cache = new QueryClient()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={cache}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(() => useDeviceTriggers("d1", true), { wrapper })
  expect(result.current.isKnown).toBe(false)
  await waitFor(() => expect(result.current.isKnown).toBe(true))
  // Looks at `result.current` on every call and so sees the latest render, not the one from when
  // `open` returned.
  const row = (subref: string) => result.current.rows.find((one) => one.subref === subref)!
  // The update starts from the row as shown now, which is how a later change includes an earlier
  // one that is still on its way.
  const change = (subref: string, update: object) =>
    act(async () =>
      result.current.setOne({ subref, body: { ...currentUpdate(row(subref)), ...update } }),
    )
  return { row, change }
}

it("leaves out a trigger that nobody can read", async () => {
  // Only the `subref` and the flag are readable here. That is enough to keep the row: the null
  // group is dropped and the name falls back to the `subref`.
  const odd = { ...stored("alarm:co2"), masters: [null], display_name: {}, eval_config: null }
  triggers = [null, { subref: 5 }, odd]
  const { row } = await open()
  expect(row("alarm:co2")).toMatchObject({ masters: [], display_name: "alarm:co2" })
})

it("shows a change at once and restores only that trigger when the service refuses it", async () => {
  const failure = vi.spyOn(toast, "error")
  const { row, change } = await open()
  await change("alarm:t1", { master_slug: "b" })
  await change("alarm:hum", { active: false })
  // Shown although its own request still waits behind the first one.
  await waitFor(() => expect(row("alarm:hum").active).toBe(false))
  expect(row("alarm:t1").masters).toEqual([{ tag_id: "x", slug: "b" }])
  expect(held[0]).toMatchObject({
    url: "/devices/d1/triggers/alarm:t1",
    body: { master_slug: "b", active: true, eval_config: { hold: 5 } },
  })

  await act(async () => held[0]?.answer(500))
  await waitFor(() => expect(failure).toHaveBeenCalledOnce())
  // The refusal puts back one row. Restoring the whole list would also undo the change to
  // `alarm:hum`, which is still waiting.
  expect(row("alarm:t1").masters[0]?.slug).toBe("a")
  expect(row("alarm:hum").active).toBe(false)

  // No update sets `behavior`, so seeing it turn false proves that the list was read again after
  // the last change.
  triggers = [stored("alarm:t1"), { ...stored("alarm:hum"), active: false, behavior: false }]
  await waitFor(() => expect(held).toHaveLength(2))
  await act(async () => held[1]?.answer(200))
  await waitFor(() => expect(row("alarm:hum").behavior).toBe(false))
})

it("sends changes of one device in their order, each with what the earlier ones chose", async () => {
  const { row, change } = await open()
  await change("alarm:t1", { active: false })
  // The next change copies the row, so the first must be visible by then, or the second would send
  // `active: true`.
  await waitFor(() => expect(row("alarm:t1").active).toBe(false))
  await change("alarm:t1", { master_slug: null })
  // The second request isn't sent until the first has been answered.
  expect(held).toHaveLength(1)
  await act(async () => held[0]?.answer(200))
  await waitFor(() => expect(held).toHaveLength(2))
  expect(held[1]?.body).toEqual({ master_slug: null, active: false, eval_config: { hold: 5 } })
})
