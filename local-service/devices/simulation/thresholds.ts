import { randomUUID } from "node:crypto"
import type { World } from "../../memory"
import { notify } from "../../notifications/inbox"
import { usersOf } from "../../people"
import type { Alarm, Controller } from "../controller"
import { publish } from "./publish"

const THRESHOLDS = [
  ["temp_high", "alarm_t1_max", "actual_temperature", 1, "alarm:t1", "critical", "Too warm"],
  ["temp_low", "alarm_t1_min", "actual_temperature", -1, "alarm:t1", "critical", "Too cold"],
  ["hum_high", "alarm_hum_max", "actual_humidity", 1, "alarm:hum", "medium", "Too humid"],
  ["hum_low", "alarm_hum_min", "actual_humidity", -1, "alarm:hum", "medium", "Too dry"],
  ["co2_high", "alarm_co2_max", "co2_ppm", 1, "alarm:co2", "critical", "CO2 too high"],
  ["temp2_high", "alarm_t2_max", "temp2_c", 1, "alarm:t2", "high", "Water too warm"],
  ["temp2_low", "alarm_t2_min", "temp2_c", -1, "alarm:t2", "high", "Water too cold"],
] as const

function raiseAlarm(
  world: World,
  controller: Controller,
  alarm: Pick<Alarm, "type" | "severity" | "message">,
  subref: string,
) {
  controller.alarms.unshift({
    id: randomUUID(),
    triggered_at: new Date().toISOString(),
    resolved_at: null,
    active: true,
    acknowledged_at: null,
    ...alarm,
  })
  publish(world, controller, { type: "alarm", message: alarm.message })
  const trigger = controller.triggers.find((candidate) => candidate.subref === subref)
  if (trigger?.active === false) return
  notify(
    world,
    usersOf(world).filter((user) => user.tenant_id === controller.tenant_id),
    {
      level: alarm.severity === "critical" ? "critical" : "warning",
      event_type: "alarm",
      title: controller.name,
      body: alarm.message,
    },
  )
}

function resolveAlarm(alarm: Alarm) {
  alarm.active = false
  alarm.resolved_at ??= new Date().toISOString()
}

/** No reading tells that, say, a bottle was replaced: there, whoever acknowledges the alarm ends it. */
export function acknowledgeAlarm(alarm: Alarm) {
  alarm.acknowledged_at = new Date().toISOString()
  if (!THRESHOLDS.some(([type]) => type === alarm.type)) resolveAlarm(alarm)
}

/** Raises an alarm once for each time a reading leaves its limits. */
export function watchThresholds(
  world: World,
  controller: Controller,
  states: Record<string, unknown>,
) {
  for (const [type, key, state, sign, subref, severity, text] of THRESHOLDS) {
    const reading = states[state]
    const limit = Number(controller.reported[key])
    const broken =
      controller.reported[`${key}_on`] === true &&
      typeof reading === "number" &&
      (reading - limit) * sign > 0
    const active = controller.alarms.find((alarm) => alarm.type === type && alarm.active)
    if (broken && !active) {
      const message = `${text}: ${reading} (limit ${limit})`
      raiseAlarm(world, controller, { type, severity, message }, subref)
    }
    if (!broken && active) resolveAlarm(active)
  }
}
