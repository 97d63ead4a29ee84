import { entityToNode } from "@/automation/entities"
import type { LogicCatalogDevice, LogicNode } from "@/automation/flows"
import { functionName } from "@/automation/functions"

/**
 * A saved flow holds no names, and comes back with its nodes' ids in their place: here they get the
 * names again that they had when they were added, as far as device and function are known. A
 * setting also gets back what only its device's table knows: its type and its limits.
 */
export function nameNodes(
  nodes: readonly LogicNode[],
  devices: readonly LogicCatalogDevice[],
): LogicNode[] {
  return nodes.map((node) => {
    const { device_id, entity_key, subtype } = node.data.settings
    const device = devices.find((one) => one.device_id === device_id)
    const entity = device?.entities.find(({ key }) => key === entity_key)
    if (device && entity?.node_type === "setpoint") {
      const { label, io, json_schema } = entityToNode(entity, device, []).data
      return { ...node, data: { ...node.data, label, io, json_schema } }
    }
    const label =
      device && entity
        ? `${device.name} · ${entity.label}`
        : functionName(node.data.capability_id, subtype)
    return label ? { ...node, data: { ...node.data, label } } : node
  })
}
