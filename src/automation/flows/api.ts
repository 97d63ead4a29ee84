import { client, pathSegment, refuseWebPage } from "@/core/http"
import type { LogicCatalogDevice } from "./model/catalogDevice"
import type { AutomationFlow, FlowCheck, LogicCapability } from "./model/types"

const AUTOMATIONS = "/logic/automations"

/** A saved flow; the list's entries carry their id. */
export type LogicFlowSummary = Pick<AutomationFlow, "name" | "enabled"> & { id: string }

async function list<Item>(path: string): Promise<Item[]> {
  const { data } = await client.get(path)
  if (data && !Array.isArray(data)) throw new Error(`${path} gave no list`)
  return data || []
}

export const api = {
  listAutomations: () => list<LogicFlowSummary>(AUTOMATIONS),
  listLogicCapabilities: () => list<LogicCapability>(`${AUTOMATIONS}/capabilities`),
  listLogicDeviceCatalog: () => list<LogicCatalogDevice>("/logic/devices/catalog"),

  async getAutomation(id: string): Promise<AutomationFlow | null> {
    return (await client.get(`${AUTOMATIONS}/${pathSegment(id)}`)).data
  },
  async validateAutomation(flow: AutomationFlow): Promise<FlowCheck | null> {
    return (await client.post(`${AUTOMATIONS}/validate`, flow)).data
  },
  async saveAutomation(flow: AutomationFlow): Promise<unknown> {
    const { data } = await client.post(AUTOMATIONS, flow)
    refuseWebPage(data)
    return data
  },
}
