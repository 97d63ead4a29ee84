import {
  applyTriggerUpdate,
  currentUpdate,
  type TriggerDomain,
  type TriggerRecord,
  type TriggerUpdate,
} from "./model/trigger"

function trigger(
  kind: TriggerRecord["kind"],
  name: string,
  domain: TriggerDomain,
  display_name: string,
): TriggerRecord {
  return {
    subref: `${kind}:${name}`,
    kind,
    domain,
    display_name,
    behavior: true,
    masters: [],
    active: true,
    eval_config: {},
  }
}

let triggers: TriggerRecord[] = [
  trigger("alarm", "t1", "telemetry", "Temperature 1"),
  trigger("alarm", "hum", "telemetry", "Humidity"),
  trigger("alarm", "co2", "telemetry", "CO₂"),
  trigger("alarm", "t2", "telemetry", "Temperature 2"),
  trigger("alarm", "co2_empty", "telemetry", "CO₂ bottle"),
  trigger("anomaly", "co2_valve", "co2", "CO₂ valve"),
  trigger("anomaly", "light", "light", "Light"),
  trigger("anomaly", "co2_sensor_lost", "general", "CO₂ sensor"),
  trigger("control", "e1_manual", "exits", "Exit 1"),
  trigger("control", "e2_manual", "exits", "Exit 2"),
  trigger("control", "e3_manual", "exits", "Exit 3"),
  trigger("control", "e4_manual", "exits", "Exit 4"),
  trigger("condition", "device_offline", "general", "Connection"),
]

export function listTriggers(): TriggerRecord[] {
  return triggers
}

export function changeTrigger(subref: string, update: TriggerUpdate): void {
  triggers = applyTriggerUpdate(triggers, subref, update)
}

export function assignTriggers(subrefs: string[], masterSlug: string | null): number {
  const chosen = triggers.filter((row) => subrefs.includes(row.subref))
  for (const row of chosen) {
    changeTrigger(row.subref, { ...currentUpdate(row), master_slug: masterSlug })
  }
  return chosen.length
}
