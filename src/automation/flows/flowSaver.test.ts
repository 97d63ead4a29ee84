import { expect, it } from "vitest"
import { answerRequests, type SentRequest } from "@/core/http/testing"
import { createFlowSaver } from "./flowSaver"
import { toAutomationFlow } from "./model/document"
import { relay, sensor, testNode, wire } from "./testing"

type Stored = ReturnType<typeof flowOf> & { id: string }

const flowOf = (threshold: number, x = 0) => {
  const limit = testNode("limit", { settings: { threshold, subtype: "less_than" } })
  const edges = [wire("co2", "limit", "out", "in"), wire("limit", "valve", "out", "in")]
  const nodes = [{ ...sensor("co2"), position: { x, y: 0 } }, limit, relay("valve")]
  return toAutomationFlow(nodes, edges, { name: "Routine", enabled: true })
}

/** A service that keeps what it gets while its answers are lost. */
function fakeService(stored: Stored[]) {
  const service = { stored, answers: false, lists: true }
  const answerTo = ({ line, body }: SentRequest) => {
    if (line.startsWith("POST")) {
      stored.push({ ...(body as Stored), id: `${stored.length}` })
      return service.answers ? { data: {} } : { status: 502 }
    }
    const id = line.split("/logic/automations/")[1]
    if (!id && !service.lists) return { status: 502 }
    return { data: id ? stored.find((flow) => flow.id === id) : stored }
  }
  answerRequests(answerTo)
  return service
}

it("saves a flow once, although the first answer is lost and a node was moved since", async () => {
  const { stored } = fakeService([{ ...flowOf(700), id: "older" }])
  const save = createFlowSaver()
  await expect(save(flowOf(700))).rejects.toThrow()
  expect(await save({ ...flowOf(700, 40), active_from: 5 })).toMatchObject({ active_from: null })
  expect(stored.map(({ id }) => id)).toEqual(["older", "1"])
})

it("saves a flow once, although the list couldn't be read for a while", async () => {
  const service = fakeService([{ ...flowOf(700), id: "older", active_from: 1 }])
  service.lists = false
  const save = createFlowSaver()
  await expect(save({ ...flowOf(700), active_from: 5 })).rejects.toThrow()
  await expect(save({ ...flowOf(700), active_from: 7 })).rejects.toThrow()
  service.lists = true
  expect(await save({ ...flowOf(700), active_from: 9 })).toMatchObject({ active_from: 5 })
  expect(service.stored).toHaveLength(2)
})

it("saves a flow anew when the one whose answer was lost has ended since", async () => {
  const { stored } = fakeService([])
  const save = createFlowSaver()
  await expect(save({ ...flowOf(700), active_from: 0, active_to: 60 })).rejects.toThrow()
  await save({ ...flowOf(700), active_from: 59, active_to: 119 })
  await expect(save({ ...flowOf(700), active_from: 65, active_to: 125 })).rejects.toThrow()
  expect(stored).toHaveLength(2)
})

it("saves what was changed since the lost answer", async () => {
  const service = fakeService([])
  const save = createFlowSaver()
  await expect(save(flowOf(700))).rejects.toThrow()
  service.answers = true
  await save(flowOf(800))
  await save({ ...flowOf(800), active_to: 5 })
  expect(service.stored).toHaveLength(3)
})
