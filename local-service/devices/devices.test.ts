// @vitest-environment node
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest"
import { WebSocket } from "ws"
import { type ServiceControl, serviceAt } from "../../tests/service"
import { PEOPLE } from "../people"
import { type LocalService, startService } from "../service"
import { issueToken } from "../tokens"

const TENT = "Flower tent"
let service: LocalService
let steer: ServiceControl
let token: string

beforeAll(async () => {
  service = await startService()
  steer = serviceAt(service.url)
  token = issueToken("access", PEOPLE[0]?.id ?? "")
})
beforeEach(() => steer.reset())
afterAll(() => service.close())

async function request(method: string, path: string, body?: object) {
  const response = await fetch(`${service.url}/api/v1${path}`, {
    method,
    headers: { authorization: `Bearer ${token}` },
    body: body && JSON.stringify(body),
  })
  const text = await response.text()
  return { status: response.status, body: text ? JSON.parse(text) : null }
}

async function listen(device_id: string, channel: string) {
  const socket = new WebSocket(`${service.url}/api/v1/realtime?token=${token}`)
  const messages: Record<string, unknown>[] = []
  socket.on("message", (data) => messages.push(JSON.parse(String(data))))
  await new Promise((resolve) => socket.once("open", resolve))
  socket.send(JSON.stringify({ type: "subscribe", channel, filters: { device_id } }))
  // An answered ping means that the subscription before it has been read.
  await new Promise((resolve) => {
    socket.once("pong", resolve)
    socket.ping()
  })
  return messages
}

test("a reading reaches the subscriber of that device, under the id it asked for", async () => {
  const { device_id } = await steer.device(TENT)
  const messages = await listen(device_id, "telemetry")
  await steer.setReadings(TENT, { co2_ppm: 1234 })
  await vi.waitFor(() =>
    expect(messages).toContainEqual(
      expect.objectContaining({
        type: "telemetry",
        device_id,
        metrics: expect.objectContaining({ co2_ppm: 1234 }),
      }),
    ),
  )
  expect(messages.every((message) => message.device_id === device_id)).toBe(true)
})

test("a changed setpoint is wanted at once and reported once the controller confirms it", async () => {
  const { id } = await steer.device(TENT)
  await steer.confirmAfter(TENT, 80)
  const { body } = await request("PUT", `/devices/${id}/setpoint`, { co2_setpoint: 950 })
  const read = async () => (await request("GET", `/devices/${id}/setpoint`)).body
  expect(await read()).toMatchObject({
    targets: { co2_setpoint: 950 },
    reported_targets: { co2_setpoint: 900 },
  })
  await vi.waitFor(async () =>
    expect(await read()).toMatchObject({ reported_targets: { co2_setpoint: 950 } }),
  )
  const status = await request("GET", `/devices/${id}/commands/${body.command_ids[0]}/status`)
  expect(status.body.status).toBe("success")
})

test.each([
  ["an unknown key", { csp: 900 }],
  ["a value above its range", { co2_setpoint: 5001 }],
  ["a fraction of an hour", { light_on_h: 6.5 }],
  ["a profile that does not exist", { e1_profile: "pump" }],
  ["limits in the wrong order", { dim_from: 31 }],
])("a controller refuses %s", async (_, changes) => {
  const { id, targets } = await steer.device(TENT)
  expect((await request("PUT", `/devices/${id}/setpoint`, changes)).status).toBe(422)
  expect((await steer.device(TENT)).targets).toEqual(targets)
})

test("a later change of the same setting supersedes the one under way", async () => {
  const { id } = await steer.device(TENT)
  await steer.confirmAfter(TENT, null)
  const first = await request("PUT", `/devices/${id}/setpoint`, { fan_temp_day: 24 })
  await request("PUT", `/devices/${id}/setpoint`, { fan_temp_day: 25 })
  const status = await request("GET", `/devices/${id}/commands/${first.body.command_ids[0]}/status`)
  expect(status.body.status).toBe("superseded")
})

test("an applied preset counts as matched only after the controller took it over", async () => {
  const { id } = await steer.device(TENT)
  await steer.confirmAfter(TENT, 50)
  const list = async () => (await request("GET", `/devices/${id}/presets`)).body
  const holiday = (await list()).presets[1]
  await request("POST", `/devices/${id}/presets/${holiday.id}/apply`, {
    expected_payload: holiday.payload,
  })
  expect((await list()).active_state).toBe("unconfirmed")
  await vi.waitFor(async () => expect((await list()).active_state).toBe("matched"))
  await steer.changeAtDevice(TENT, { fan_temp_day: 22 })
  expect((await list()).active_state).toBe("modified")
})

test("a reading beyond its limit raises one alarm, which lasts until the reading returns", async () => {
  const tooWarm = async () =>
    (await steer.device(TENT)).alarms.filter(({ type, active }) => type === "temp_high" && active)
  await steer.setReadings(TENT, { temperature: 36 })
  const [raised] = await tooWarm()
  const { id } = await steer.device(TENT)
  await request("POST", `/devices/${id}/alarms/${raised?.id}/ack`)
  await steer.setReadings(TENT, { temperature: 36.5 })
  expect(await tooWarm()).toEqual([{ ...raised, acknowledged_at: expect.any(String) }])
  await steer.setReadings(TENT, {})
  expect(await tooWarm()).toHaveLength(0)
})

test("an alarm that no reading can end ends with its acknowledgement", async () => {
  const { id, alarms } = await steer.device("Greenhouse")
  await request("POST", `/devices/${id}/alarms/${alarms[0]?.id}/ack`)
  const active = await request("GET", `/devices/${id}/alarms?active_only=true`)
  expect(active.body.items).toEqual([])
})

test("an alarm is a member of the group it notifies, and lets go of one that is deleted", async () => {
  const { id } = await steer.device(TENT)
  const { body: tags } = await request("GET", "/tags")
  const { tag_id, slug } = tags.find(
    ({ display_name }: { display_name: string }) => display_name === "Everybody",
  )
  await request("PUT", `/devices/${id}/triggers/alarm:t1`, {
    master_slug: slug,
    active: true,
    eval_config: {},
  })
  const { body } = await request("GET", `/tags/${tag_id}/members`)
  expect(body.members).toEqual([
    { entity_type: "device", entity_id: id, entity_subref: "alarm:t1" },
  ])
  await request("DELETE", `/tags/${tag_id}`)
  const { triggers } = (await request("GET", `/devices/${id}/triggers`)).body
  expect(triggers).toContainEqual(expect.objectContaining({ subref: "alarm:t1", masters: [] }))
})

test("history ends in the present reading and stops when the controller falls silent", async () => {
  const { id } = await steer.device(TENT)
  await steer.silence(TENT, 3_600_000)
  const end = Date.now()
  const query = new URLSearchParams({
    metrics: JSON.stringify([{ device_id: id, key: "temp_c" }]),
    start: new Date(end - 3 * 3_600_000).toISOString(),
    end: new Date(end).toISOString(),
    resolution: "90",
  })
  const { body } = await request("GET", `/telemetry/stats?${query}`)
  const data: [string, number | null][] = body.series[0].data
  const known = data.filter(([, value]) => value !== null)
  expect(known.length / data.length).toBeCloseTo(2 / 3, 1)
  const latest = await request("GET", `/devices/${id}/telemetry/latest`)
  expect(Math.abs((known.at(-1)?.[1] ?? 0) - latest.body.metrics.temperature)).toBeLessThan(1)
})

test("a tenant sees its own devices only", async () => {
  const { id } = await steer.device("Barn")
  expect((await request("GET", `/devices/${id}`)).status).toBe(404)
})
