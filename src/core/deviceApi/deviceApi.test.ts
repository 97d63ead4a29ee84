import { QueryClient, QueryObserver } from "@tanstack/react-query"
import { afterEach, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { sendCommand } from "./commands"
import { deviceListQuery, readDeviceList } from "./deviceList"
import { ackDeviceAlarm, listDevices, updateDevice } from "./devices"

afterEach(() => vi.useRealTimers())

/** A number stands for the HTTP status of a failed answer, 0 for none. */
function commandService(statuses: (string | number)[]) {
  return answerRequests(({ line }) => {
    if (line.startsWith("POST")) return { data: { command_id: "c1" } }
    const status = statuses.length > 1 ? statuses.shift() : statuses[0]
    return typeof status === "number" ? { status } : { data: { status } }
  })
}

it("waits for the controller's final word, which may be a failure", async () => {
  const sent = commandService(["pending", 0, "superseded", 503, "failed"])
  const answer = await sendCommand("d1", { action: "restart" }, { intervalMs: 0 })

  expect(answer.status).toBe("failed")
  expect(sent.map(({ line }) => line)).toEqual([
    "POST /devices/d1/commands",
    ...Array(5).fill("GET /devices/d1/commands/c1/status"),
  ])
})

it("ends once the service refuses to tell", async () => {
  const sent = commandService(["pending", 404, "success"])
  const answer = sendCommand("d1", { action: "restart" }, { intervalMs: 0 })
  await expect(answer).rejects.toMatchObject({ response: { status: 404 } })
  expect(sent).toHaveLength(3)
})

it.each([
  ["a controller that stays silent", "pending"],
  ["a service that gives no answer", 0],
])("gives up on %s for 15 seconds", async (_, status) => {
  vi.useFakeTimers()
  commandService([status])
  const outcome = expect(sendCommand("d1", { action: "restart" })).rejects.toMatchObject({
    name: "CommandPollingTimeoutError",
    message: "Command status polling timeout (15000ms)",
  })
  await vi.advanceTimersByTimeAsync(16_000)
  await outcome
})

it.each([
  [[{ device_id: "a" }], 1],
  [{ devices: [{ device_id: "a" }] }, 1],
  [{ devices: null }, 0],
  [null, 0],
])("reads the device list from %j", async (data, count) => {
  answerRequests(() => ({ data }))
  expect(await listDevices()).toHaveLength(count)
})

it.each([[null], ["<html>"], [{}], [{ devices: {} }], [{ devices: [null] }], [[{ name: "x" }]]])(
  "doesn't take %j for an account without devices",
  async (data) => {
    answerRequests(() => ({ data }))
    await expect(readDeviceList()).rejects.toThrow()
  },
)

it("leaves out records that can't be read, and says that the list isn't whole", async () => {
  const sound = { device_id: "a", id: null, name: null }
  const odd = [null, { device_id: 7 }, { device_id: "b", id: 12 }, { device_id: "c", name: {} }]
  answerRequests(() => ({ data: { devices: [sound, ...odd] } }))
  expect(await readDeviceList()).toEqual({ devices: [{ ...sound, name: "a" }], isWhole: false })

  answerRequests(() => ({ data: { devices: [] } }))
  expect(await readDeviceList()).toEqual({ devices: [], isWhole: true })
})

it("checks the list kept since the last start like an answer", async () => {
  const cache = new QueryClient()
  const list = new QueryObserver(cache, { ...deviceListQuery, enabled: false })
  const kept = (data: unknown) => {
    cache.setQueryData(["devices"], data)
    return list.getOptimisticResult(cache.defaultQueryOptions(list.options))
  }
  expect(kept([null, { device_id: "a", name: "A" }]).data).toMatchObject([{ device_id: "a" }])
  expect(kept({ a: 1 }).isError).toBe(true)
})

it("keeps an id from a record inside its own part of the path", async () => {
  const sent = answerRequests(() => ({}))
  await updateDevice("../users/1?x", { name: "Tent" })
  await ackDeviceAlarm("d1", "a/b", "")

  expect(sent).toMatchObject([
    { line: "PUT /devices/..%2Fusers%2F1%3Fx" },
    { line: "POST /devices/d1/alarms/a%2Fb/ack", body: {} },
  ])
  await expect(updateDevice("..", {})).rejects.toThrow("invalid-path-segment")
})
