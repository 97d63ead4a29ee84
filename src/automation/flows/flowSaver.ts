import { hashKey } from "@tanstack/react-query"
import { api } from "./api"
import type { AutomationFlow } from "./model/types"

/** What a flow does, wherever its nodes lie. Names don't tell flows apart: most have the usual one. */
const effectOf = ({ nodes, connections }: AutomationFlow) =>
  [
    ...nodes.map((node) => ({ ...node, settings: { ...node.settings, _pos: undefined } })),
    ...connections,
  ]
    .map((part) => hashKey([part]))
    .sort()
    .join()

const knownIds = async () => (await api.listAutomations()).map(({ id }) => id)

async function findAdded(flow: AutomationFlow, before: readonly string[]) {
  const added = (await knownIds()).filter((id) => !before.includes(id))
  const flows = await Promise.all(added.map(api.getAutomation))
  return flows.find((one) => one && effectOf(one) === effectOf(flow))
}

/**
 * Saves what one editor draws, and gives the flow that is kept. Every save adds a flow and none can
 * be deleted: after a lost answer it first looks whether the service keeps the flow already.
 */
export function createFlowSaver() {
  let before: string[] | null = null

  return async function save(flow: AutomationFlow): Promise<AutomationFlow> {
    const kept = before && (await findAdded(flow, before))
    if (kept) return kept
    // A list that can't be read is no reason to lose a drawing.
    before ??= await knownIds().catch(() => null)
    await api.saveAutomation(flow)
    return flow
  }
}
