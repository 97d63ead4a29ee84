// @vitest-environment node
import { afterAll, beforeAll, expect, test, vi } from "vitest"
import { type ServiceControl, serviceAt } from "../../tests/service"
import { PEOPLE } from "../people"
import { type LocalService, startService } from "../service"
import { issueToken } from "../tokens"

const TENT = "Flower tent"
let service: LocalService
let steer: ServiceControl

beforeAll(async () => {
  service = await startService()
  steer = serviceAt(service.url)
})
afterAll(() => service.close())

async function request(method: string, path: string, body?: object) {
  const response = await fetch(`${service.url}/api/v1${path}`, {
    method,
    headers: { authorization: `Bearer ${issueToken("access", PEOPLE[0]?.id ?? "")}` },
    body: body && JSON.stringify(body),
  })
  return { status: response.status, body: await response.json() }
}

test("a saved flow acts on its controller when the reading crosses the limit", async () => {
  const { id } = await steer.device(TENT)
  const node = (name: string, capability_id: string, settings: object) => ({
    id: name,
    capability_id,
    settings,
  })
  const flow = {
    name: "Dose",
    enabled: true,
    active_from: null,
    active_to: null,
    nodes: [
      node("co2", "device.sensor.read", { device_id: id, entity_key: "co2_ppm" }),
      node("limit", "logic.compare", { subtype: "less_than", threshold: 700 }),
      node("valve", "device.relay.set", { device_id: id, entity_key: "out_2_state" }),
      node("goal", "device.setpoint.set", {
        device_id: id,
        entity_key: "co2_setpoint",
        value: 950,
      }),
    ],
    connections: [
      { src_node: "co2", src_port: "out", dst_node: "limit", dst_port: "in" },
      { src_node: "limit", src_port: "out", dst_node: "valve", dst_port: "in" },
      { src_node: "limit", src_port: "out", dst_node: "goal", dst_port: "in" },
    ],
  }
  expect((await request("POST", "/logic/automations", { ...flow, nodes: [] })).status).toBe(422)
  await steer.setReadings(TENT, { co2_ppm: 900 })
  expect((await request("POST", "/logic/automations", flow)).status).toBe(201)

  const isOpen = async () => (await request("GET", `/devices/${id}/output`)).body.states.out_2_state
  const goal = async () => (await steer.device(TENT)).targets.co2_setpoint
  await vi.waitFor(async () => expect(await isOpen()).toBe(false))
  expect(await goal()).toBe(900)
  await steer.setReadings(TENT, { co2_ppm: 600 })
  await vi.waitFor(async () => expect(await isOpen()).toBe(true))
  await vi.waitFor(async () => expect(await goal()).toBe(950))
})

test.each([
  ["schedule.impulse", { active_impulse: "5 min" }, '"5 min" can\'t be the active impulse.'],
  ["schedule.impulse", { active_impulse: "0:05", idle_impulse: "" }, undefined],
  ["schedule.window", { ranges: ["8am to 9am"] }, '"8am to 9am" can\'t be the ranges.'],
  ["schedule.window", { ranges: ["22:00 - 06:00", ""] }, undefined],
  ["logic.co2_controller", { target: 90 }, '"90" can\'t be the target.'],
])("a flow's settings are what they can be: %s %j", async (capability_id, settings, error) => {
  const flow = { nodes: [{ id: "n", capability_id, settings }], connections: [] }
  const { body } = await request("POST", "/logic/automations/validate", flow)
  expect(body).toEqual(error ? { valid: false, error } : { valid: true })
})
