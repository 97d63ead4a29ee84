import { client, pathSegment } from "@/core/http"
import {
  toCapabilities,
  toCatalogDevices,
  toFlowCheck,
  toFlowSummaries,
  toSavedFlow,
} from "./model/answers"
import type { AutomationFlow } from "./model/types"

const AUTOMATIONS = "/logic/automations"

export const api = {
  listAutomations: async () => toFlowSummaries((await client.get(AUTOMATIONS)).data),
  listLogicCapabilities: async () =>
    toCapabilities((await client.get(`${AUTOMATIONS}/capabilities`)).data),
  listLogicDeviceCatalog: async () =>
    toCatalogDevices((await client.get("/logic/devices/catalog")).data),

  getAutomation: async (id: string) =>
    toSavedFlow((await client.get(`${AUTOMATIONS}/${pathSegment(id)}`)).data),
  validateAutomation: async (flow: AutomationFlow) =>
    toFlowCheck((await client.post(`${AUTOMATIONS}/validate`, flow)).data),
  async saveAutomation(flow: AutomationFlow): Promise<unknown> {
    return (await client.post(AUTOMATIONS, flow)).data
  },
}
