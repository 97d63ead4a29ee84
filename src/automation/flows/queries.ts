import { queryOptions } from "@tanstack/react-query"
import { api } from "./api"
import { fromAutomationFlow } from "./model/document"

export const flowQueries = {
  list: queryOptions({ queryKey: ["logic-flows"], queryFn: api.listAutomations }),
  capabilities: queryOptions({
    queryKey: ["logic-capabilities"],
    queryFn: api.listLogicCapabilities,
    // Nothing can be built without any: an empty list is asked for again.
    staleTime: ({ state }) => (state.data?.length ? 5 * 60_000 : 0),
    retry: false,
  }),
  devices: queryOptions({
    queryKey: ["logic-device-catalog"],
    queryFn: api.listLogicDeviceCatalog,
    staleTime: 0,
    retry: false,
  }),
  /** A saved flow with its graph, read once: the editor changes a copy of its own. */
  opened: (id: string) =>
    queryOptions({
      queryKey: ["logic-flow", id],
      queryFn: async ({ client }) => {
        const [flow, capabilities] = await Promise.all([
          api.getAutomation(id),
          client.fetchQuery(flowQueries.capabilities),
        ])
        // Without them the graph would lose its ports, and with the next save its wires.
        if (!flow || capabilities.length === 0) throw new Error("The flow can't be drawn")
        return { flow, graph: fromAutomationFlow(flow, capabilities) }
      },
      enabled: id !== "",
      staleTime: Number.POSITIVE_INFINITY,
      gcTime: 0,
      retry: false,
    }),
}
