import { randomUUID } from "node:crypto"
import type { Controller } from "../devices/controller"
import { reportAt } from "../devices/simulation/report"
import { isOnline } from "../devices/simulation/simulator"
import type { ScheduledAction } from "./scheduledActions"

export interface Question {
  text: string
  /** A device that the grower is looking at. */
  deviceId?: string
  tools: string[]
}

interface Answer {
  tools: string[]
  text: string
  proposal?: Pick<ScheduledAction, "device_id" | "action_type" | "payload" | "preview_text">
}

const READINGS = [
  { asked: /co2|co₂|carbon/i, key: "co2_ppm", name: "CO₂", unit: "ppm" },
  { asked: /temp|warm|cold|calor/i, key: "temperature", name: "temperature", unit: "°C" },
  { asked: /humid|humed|damp/i, key: "humidity", name: "humidity", unit: "%" },
]

type Reading = (typeof READINGS)[number]

const valuesOf = (controller: Controller, at = controller.lastReportAt) =>
  reportAt(controller, at).metrics as Record<string, number | undefined>

function describe(controller: Controller): string {
  if (!isOnline(controller)) return `| ${controller.name} | offline | | |`
  const { temperature, humidity, co2_ppm } = valuesOf(controller)
  const co2 = co2_ppm === undefined ? "–" : `${co2_ppm} ppm`
  return `| ${controller.name} | ${temperature} °C | ${humidity} % | ${co2} |`
}

function overviewOf(controllers: Controller[]): Answer {
  const header = "| Room | Temperature | Humidity | CO₂ |\n|---|---|---|---|"
  return {
    tools: ["get_devices", "get_device_metrics"],
    text: `Here is what your controllers report **right now**:\n\n${header}\n${controllers.map(describe).join("\n")}`,
  }
}

const QUARTER_MS = 15 * 60_000
const QUARTERS_OF_A_DAY = 96

/** The lowest and the highest value of the last day, with their times. */
function dayOf(controller: Controller, { key, name, unit }: Reading): string {
  const values = Array.from({ length: QUARTERS_OF_A_DAY }, (_, index) => {
    const at = controller.lastReportAt - index * QUARTER_MS
    return { at, value: valuesOf(controller, at)[key] }
  }).filter((one): one is { at: number; value: number } => one.value !== undefined)
  const sorted = values.sort((a, b) => a.value - b.value)
  const [lowest, highest] = [sorted[0], sorted.at(-1)]
  if (!lowest || !highest) return `**${controller.name}** has no sensor for ${name}.`
  const said = ({ at, value }: typeof lowest) =>
    `${value} ${unit} at ${new Date(at).toTimeString().slice(0, 5)}`
  return `**${controller.name}**: between ${said(lowest)} and ${said(highest)}.`
}

function historyOf(controllers: Controller[], reading: Reading): Answer {
  const days = controllers.filter(isOnline).map((controller) => `- ${dayOf(controller, reading)}`)
  return {
    tools: ["get_device_history"],
    text: `The ${reading.name} over the last 24 hours:\n\n${days.join("\n") || "No controller reports."}`,
  }
}

/** Opens the valve that the question is about, if the grower has allowed proposals. */
function valveProposal(controller: Controller): Answer["proposal"] {
  const exit = [1, 2, 3, 4].find((one) => controller.reported[`e${one}_profile`] === "co2_valve")
  if (!exit) return undefined
  return {
    device_id: controller.id,
    action_type: "toggle_relay",
    payload: { channel: exit, state: "on" },
    preview_text: `Open the CO₂ valve of ${controller.name} and keep it open until you close it. Its exit then stays on “Manual”: for automatic dosing, set it back to “CO₂ Valve” afterwards.`,
  }
}

/** A small assistant: it reads the simulated devices, and speaks English only. */
export function answerTo(question: Question, controllers: Controller[]): Answer {
  const { text, deviceId, tools } = question
  const named = controllers.find(({ name }) => text.toLowerCase().includes(name.toLowerCase()))
  const controller = named ?? controllers.find(({ id }) => id === deviceId)
  const reading = READINGS.find(({ asked }) => asked.test(text))
  if (reading && /histor|last night|yesterday|overnight/i.test(text)) {
    return historyOf(controller ? [controller] : controllers, reading)
  }
  if (!controller || !reading) return overviewOf(controllers)
  if (!isOnline(controller)) {
    return {
      tools: ["get_device_metrics"],
      text: `**${controller.name}** is offline, so I can't tell its ${reading.name}.`,
    }
  }
  const value = valuesOf(controller)[reading.key]
  if (value === undefined) {
    return {
      tools: ["get_device_metrics"],
      text: `**${controller.name}** has no sensor for ${reading.name}.`,
    }
  }
  const said = `The ${reading.name} in **${controller.name}** is ${value} ${reading.unit} right now.`
  const mayPropose = reading.key === "co2_ppm" && tools.includes("propose_action")
  const proposal = mayPropose ? valveProposal(controller) : undefined
  if (!proposal) return { tools: ["get_device_metrics"], text: said }
  const target = controller.reported.co2_setpoint
  return {
    tools: ["get_device_metrics", "propose_action"],
    text: `${said} Its target is ${target} ppm. I can open the valve for you:`,
    proposal,
  }
}

export const scheduled = (
  proposal: NonNullable<Answer["proposal"]>,
  tenant_id: string,
  conversation_id: string,
): ScheduledAction => ({
  ...proposal,
  scheduled_action_id: randomUUID(),
  tenant_id,
  conversation_id,
  proposed_by: "assistant",
  status: "pending",
  created_at: new Date().toISOString(),
  expires_at: new Date(Date.now() + 5 * 60_000).toISOString(),
})
