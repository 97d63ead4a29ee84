import { client, pathSegment } from "@/core/http"
import { toCapabilities, toCatalogDevices, toFlowSummaries } from "./model/answers"
import type { AutomationFlow, FlowCheck } from "./model/types"

const AUTOMATIONS = "/logic/automations"

export const api = {
  listAutomations: async () => toFlowSummaries((await client.get(AUTOMATIONS)).data),
  listLogicCapabilities: async () =>
    toCapabilities((await client.get(`${AUTOMATIONS}/capabilities`)).data),
  listLogicDeviceCatalog: async () =>
    toCatalogDevices((await client.get("/logic/devices/catalog")).data),

  async getAutomation(id: string): Promise<AutomationFlow | null> {
    return (await client.get(`${AUTOMATIONS}/${pathSegment(id)}`)).data
  },
  async validateAutomation(flow: AutomationFlow): Promise<FlowCheck | null> {
    return (await client.post(`${AUTOMATIONS}/validate`, flow)).data
  },
  async saveAutomation(flow: AutomationFlow): Promise<unknown> {
    return (await client.post(AUTOMATIONS, flow)).data
  },
}
