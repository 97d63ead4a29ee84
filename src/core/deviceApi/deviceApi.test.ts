import { afterEach, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { sendCommand } from "./commands"
import { ackDeviceAlarm, listDevices, updateDevice } from "./devices"

afterEach(() => vi.useRealTimers())

function commandService(statuses: string[]) {
  return answerRequests(({ line }) =>
    line.startsWith("POST")
      ? { data: { command_id: "c1" } }
      : { data: { status: statuses.length > 1 ? statuses.shift() : statuses[0] } },
  )
}

it("waits for the controller's final word, which may be a failure", async () => {
  const sent = commandService(["pending", "superseded", "failed"])
  const answer = await sendCommand("d1", { action: "restart" }, { intervalMs: 0 })

  expect(answer.status).toBe("failed")
  expect(sent.map(({ line }) => line)).toEqual([
    "POST /devices/d1/commands",
    ...Array(3).fill("GET /devices/d1/commands/c1/status"),
  ])
})

it("gives up on a controller that stays silent for 15 seconds", async () => {
  vi.useFakeTimers()
  commandService(["pending"])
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
