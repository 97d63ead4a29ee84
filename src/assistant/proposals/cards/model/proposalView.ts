import type { TextKey, Translate } from "@/i18n"

type MutationKey = Extract<TextKey, `ai_chat.mut.${string}`>
export type ProposalIcon =
  "device" | "task" | "note" | "event" | "room" | "room_3d" | "tag" | "automation" | "generic"

export type ProposalChip = { tone: "on" | "off" | "neutral" } & (
  | { text: string; textKey?: undefined }
  | { textKey: TextKey; text?: undefined }
)

/** How a proposed action introduces itself. */
export interface ProposalView {
  labelKeys: MutationKey[]
  /** Stands where no text names the action. */
  rawLabel?: string
  icon: ProposalIcon
  chips: ProposalChip[]
}

type Payload = Readonly<Record<string, unknown>>

const METRICS = new Map<string, { unit: string; labelKey: MutationKey }>([
  ["temperature", { unit: "°C", labelKey: "ai_chat.mut.metric_temperature" }],
  ["humidity", { unit: "%", labelKey: "ai_chat.mut.metric_humidity" }],
  ["co2", { unit: "ppm", labelKey: "ai_chat.mut.metric_co2" }],
  ["vpd", { unit: "kPa", labelKey: "ai_chat.mut.metric_vpd" }],
])

const isPresent = (value: unknown) => value !== undefined && value !== null
/** Shown as it came, also when it is of an odd kind: the grower confirms this very value. */
const written = (value: unknown) =>
  typeof value === "object" ? JSON.stringify(value) : String(value)
const neutral = (text: string): ProposalChip => ({ text, tone: "neutral" })

const channelChips = ({ channel }: Payload) =>
  isPresent(channel) ? [neutral(`#${written(channel)}`)] : []

const MEANS_ON = ["on", "true", "1"]
const MEANS_OFF = ["off", "false", "0"]

function relayChips(payload: Payload): ProposalChip[] {
  const states = [payload.state, payload.value].filter(isPresent).map(written)
  const isAmong = (words: string[]) => states.some((state) => words.includes(state.toLowerCase()))
  const chips = channelChips(payload)
  if (isAmong(MEANS_ON)) return [...chips, { text: "ON", tone: "on" }]
  if (isAmong(MEANS_OFF)) return [...chips, { text: "OFF", tone: "off" }]
  return [...chips, ...states.slice(0, 1).map(neutral)]
}

function dutyChips(payload: Payload): ProposalChip[] {
  const duty = payload.duty_cycle ?? payload.duty
  return [...channelChips(payload), ...(isPresent(duty) ? [neutral(`${written(duty)} %`)] : [])]
}

function metricChips({ metric, value, min, max }: Payload): ProposalChip[] {
  const known = typeof metric === "string" ? METRICS.get(metric) : undefined
  const chips: ProposalChip[] = []
  if (known) chips.push({ textKey: known.labelKey, tone: "neutral" })
  else if (typeof metric === "string") chips.push(neutral(metric))
  const unit = known?.unit ?? ""
  if (isPresent(value)) chips.push(neutral(`${written(value)} ${unit}`.trim()))
  if (isPresent(min) || isPresent(max)) {
    chips.push(neutral(`${written(min ?? "—")} – ${written(max ?? "—")} ${unit}`.trim()))
  }
  return chips
}

const none = () => []

const DEVICE_ACTIONS = new Map<string, [MutationKey, (payload: Payload) => ProposalChip[]]>([
  ["toggle_relay", ["ai_chat.mut.relay", relayChips]],
  ["set_output_pwm", ["ai_chat.mut.pwm", dutyChips]],
  ["set_setpoint", ["ai_chat.mut.setpoint", metricChips]],
  ["set_alarm_max", ["ai_chat.mut.alarm_max", metricChips]],
  ["set_alarm_min", ["ai_chat.mut.alarm_min", metricChips]],
  ["set_threshold", ["ai_chat.mut.threshold", metricChips]],
  ["set_schedule", ["ai_chat.mut.schedule", none]],
  ["ack_alert", ["ai_chat.mut.ack_alert", none]],
])

const isVerb = (word: string) => word === "create" || word === "update" || word === "delete"
const isEntity = (word: string) =>
  word === "task" || word === "note" || word === "event" || word === "room" || word === "room_3d"

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])

function nameChips({ name, display_name, slug }: Payload): ProposalChip[] {
  const named = name || display_name || slug
  return named ? [neutral(`«${written(named)}»`)] : []
}

function tagChips({ tag_slugs }: Payload): ProposalChip[] {
  const slugs = listOf(tag_slugs)
  const chips = slugs.slice(0, 3).map((slug) => neutral(written(slug)))
  return slugs.length > 3 ? [...chips, neutral(`+${slugs.length - 3}`)] : chips
}

function entityView(action: string, given: Payload): ProposalView | null {
  const cut = action.indexOf("_")
  const [verb, kind] = [action.slice(0, cut), action.slice(cut + 1)]
  if (action === "attach_tags" || action === "detach_tags") {
    const label = action === "attach_tags" ? "ai_chat.mut.attach" : "ai_chat.mut.detach"
    return { labelKeys: [label, "ai_chat.mut.tag"], icon: "tag", chips: tagChips(given) }
  }
  if (action === "create_tag") {
    const labelKeys: MutationKey[] = ["ai_chat.mut.create", "ai_chat.mut.tag"]
    return { labelKeys, icon: "tag", chips: nameChips(given) }
  }
  if (action.endsWith("_automation")) {
    const verbs: MutationKey[] = isVerb(verb) ? [`ai_chat.mut.${verb}`] : []
    const labelKeys: MutationKey[] = [...verbs, "ai_chat.mut.automation"]
    return { labelKeys, icon: "automation", chips: nameChips(given) }
  }
  if (action === "assign_devices_to_room") {
    return {
      labelKeys: ["ai_chat.mut.assign", "ai_chat.mut.room"],
      icon: "room",
      chips: [neutral(`×${listOf(given.device_ids).length}`)],
    }
  }
  if (!isVerb(verb) || !isEntity(kind)) return null
  return {
    labelKeys: [`ai_chat.mut.${verb}`, `ai_chat.mut.${kind}`],
    icon: kind,
    chips: nameChips(given),
  }
}

export function proposalView(
  action: string,
  kind: "device" | "entity",
  payload: Payload = {},
): ProposalView {
  const unknown: ProposalView = { labelKeys: [], rawLabel: action, icon: "generic", chips: [] }
  if (kind === "entity") {
    const { arguments: given } = payload
    return entityView(action, (given ?? {}) as Payload) ?? unknown
  }
  const known = DEVICE_ACTIONS.get(action)
  if (!known) return unknown
  const [label, chips] = known
  return { labelKeys: [label], icon: "device", chips: chips(payload) }
}

export const proposalLabel = (t: Translate, { labelKeys, rawLabel = "" }: ProposalView) =>
  labelKeys.map((key) => t(key)).join(" · ") || rawLabel

/** For lists of kept actions, which don't say whether they are a device's. */
export const keptActionView = (action: string, payload: Payload) =>
  proposalView(action, DEVICE_ACTIONS.has(action) ? "device" : "entity", payload)

const STATUS_KEYS = new Map<string, TextKey>([
  ["pending", "schedule_ai.status.pending"],
  ["confirmed", "schedule_ai.status.confirmed"],
  ["executing", "schedule_ai.status.executing"],
  ["executed", "schedule_ai.status.executed"],
  ["cancelled", "schedule_ai.status.cancelled"],
  ["failed", "schedule_ai.status.failed"],
])

/** A status that the service added later shows its own word. */
export function actionStatus(t: Translate, status: string): string {
  const key = STATUS_KEYS.get(status)
  return key ? t(key) : status
}
