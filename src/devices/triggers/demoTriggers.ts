/*
 * Holds a list of triggers in memory and answers reads and changes from it, as the service would.
 * A change replaces the list with a new one, which later reads see for as long as the module stays
 * loaded. Assigning many goes through the same function as changing one.
 */
import type { TriggerDomain, TriggerRecord, TriggerUpdate } from "./model/trigger"

/**
 * The kind is what stands before the colon: "alarm:co2" gives "alarm".
 */
const row = (subref: string, domain: TriggerDomain, display_name: string): TriggerRecord => ({
  subref,
  kind: subref.split(":")[0] as TriggerRecord["kind"],
  domain,
  display_name,
  behavior: false,
  masters: [],
  active: true,
  eval_config: {},
})

/** One list for all devices. */
let triggers: TriggerRecord[] = [
  row("alarm:co2", "telemetry", "CO₂"),
  row("alarm:hum", "telemetry", "Humedad"),
  row("alarm:t1", "telemetry", "Temp 1"),
  row("alarm:t2", "telemetry", "Temp 2"),
  row("alarm:co2_empty", "telemetry", "Botella CO₂"),
  row("anomaly:co2_valve", "co2", "Válvula de CO₂"),
  row("anomaly:light", "light", "Luz"),
  row("anomaly:co2_sensor_lost", "general", "Sensor de CO₂"),
  row("control:e1_manual", "exits", "Salida 1"),
  row("control:e2_manual", "exits", "Salida 2"),
  row("control:e3_manual", "exits", "Salida 3"),
  row("control:e4_manual", "exits", "Salida 4"),
  row("condition:device_offline", "general", "Equipo conectado"),
]

export function e2eGetTriggers(_deviceId: string): TriggerRecord[] {
  // A deep copy, so that a caller who alters a row doesn't alter the stored list.
  return structuredClone(triggers)
}

export function e2ePutTrigger(
  _deviceId: string,
  subref: string,
  { active, eval_config, master_slug: slug }: TriggerUpdate,
): void {
  // The slug "night" becomes the tag "e2e-night"; a null or empty slug leaves no group at all.
  const masters = slug ? [{ tag_id: `e2e-${slug}`, slug }] : []
  triggers = triggers.map((one) =>
    one.subref === subref ? { ...one, active, eval_config: { ...eval_config }, masters } : one,
  )
}

export function e2eBulkAssign(
  deviceId: string,
  subrefs: string[],
  master_slug: string | null,
): number {
  for (const subref of subrefs) {
    // Besides getting the group, each trigger is switched on and its `eval_config` emptied.
    e2ePutTrigger(deviceId, subref, { active: true, eval_config: {}, master_slug })
  }
  return subrefs.length
}
