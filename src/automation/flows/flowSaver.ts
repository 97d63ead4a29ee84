import { hashKey } from "@tanstack/react-query"
import { api } from "./api"
import type { AutomationFlow } from "./model/types"

/** What a flow does, wherever its nodes lie. Names don't tell flows apart: most have the usual one. */
const effectOf = ({ nodes, connections, active_to }: AutomationFlow) =>
  [
    ...nodes.map((node) => ({ ...node, settings: { ...node.settings, _pos: undefined } })),
    ...connections,
    { isEndless: active_to === null },
  ]
    .map((part) => hashKey([part]))
    .sort()
    .join()

/** An editor that stays open for long may try again when what it first saved is over. */
const endsBefore = ({ active_to }: AutomationFlow, { active_from }: AutomationFlow) =>
  active_to !== null && active_from !== null && active_to <= active_from

const knownIds = async () => (await api.listAutomations()).map(({ id }) => id)

async function keptFlows(but: readonly string[] = []) {
  const ids = (await knownIds()).filter((id) => !but.includes(id))
  const flows = await Promise.all(ids.map(api.getAutomation))
  return flows.filter((flow) => flow !== null)
}

/**
 * Saves what one editor draws, and gives the flow that is kept. Every save adds a flow and none can
 * be deleted: after a lost answer it first looks whether the service keeps the flow already.
 */
export function createFlowSaver() {
  let before: string[] | null = null
  const triedStarts: AutomationFlow["active_from"][] = []

  /** What may have come from here: without the earlier list, the moment of a try tells it. */
  const candidates = async () => {
    if (before) return keptFlows(before)
    if (triedStarts.length === 0) return []
    // Without the list nobody can say whether the first try has arrived.
    return (await keptFlows()).filter(({ active_from }) => triedStarts.includes(active_from))
  }

  return async function save(flow: AutomationFlow): Promise<AutomationFlow> {
    const kept = (await candidates()).find(
      (one) => effectOf(one) === effectOf(flow) && !endsBefore(one, flow),
    )
    if (kept) return kept
    // A list that can't be read is no reason to lose a drawing. Later it may hold what was tried here.
    if (triedStarts.length === 0) before = await knownIds().catch(() => null)
    triedStarts.push(flow.active_from)
    await api.saveAutomation(flow)
    return flow
  }
}
