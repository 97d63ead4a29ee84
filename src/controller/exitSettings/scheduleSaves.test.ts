import { AxiosError } from "axios"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { DISABLED_EXIT_TIMER } from "@/controller/fields"
import { client } from "@/core/http"
import { sendSchedule, useSchedulesInFlight } from "./scheduleSaves"

let statuses: (string | Error)[][]
let commandIds: string[]
const onSent = vi.fn()

const send = () =>
  sendSchedule("d1:2", {
    deviceId: "d1",
    exitNum: 2,
    timers: Array(12).fill(DISABLED_EXIT_TIMER),
    editedSlots: [1],
    onSent,
  })

beforeEach(() => {
  vi.useFakeTimers()
  commandIds = ["a", "b"]
  client.defaults.adapter = async (config) => {
    const command = /commands\/(\w)\/status/.exec(config.url ?? "")?.[1]
    const answers = statuses[commandIds.indexOf(command ?? "")] ?? []
    const status = answers.length > 1 ? answers.shift() : answers[0]
    if (status instanceof Error) throw status
    const data = command ? { status } : { command_ids: commandIds }
    return { data, status: 200, statusText: "", headers: {}, config }
  }
})
afterEach(() => {
  vi.useRealTimers()
})

it.each<[string, (string | Error)[][], number, boolean]>([
  ["every command is done", [["success"], ["pending", "success"]], 1000, true],
  ["it is, and an answer got lost", [["success"], [new AxiosError("504"), "success"]], 1000, true],
  ["one was replaced", [["pending"], ["superseded"]], 0, false],
  ["its state can't be read", [["pending"], [new Error("offline")]], 0, false],
  ["no answer comes for a minute", [["pending"], ["success"]], 60_000, false],
])("ends a save once %s", async (_, given, after, applied) => {
  statuses = given
  const result = vi.fn()
  const done = send().then(result)
  expect(useSchedulesInFlight.getState().keys.has("d1:2")).toBe(true)
  if (after > 0) {
    await vi.advanceTimersByTimeAsync(after - 100)
    expect(result).not.toHaveBeenCalled()
  }
  await vi.advanceTimersByTimeAsync(200)
  await done
  expect(result).toHaveBeenCalledWith(applied)
  expect(useSchedulesInFlight.getState().keys.size).toBe(0)
})

it("fails a write that no command follows", async () => {
  commandIds = []
  expect(await send()).toBe(false)
})
