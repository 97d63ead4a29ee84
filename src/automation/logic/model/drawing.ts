import type { LogicGraph } from "@/automation/flows"

/** What would be lost with the graph; equal texts are equal drawings. */
export function drawingOf({ nodes, edges }: LogicGraph): string {
  return JSON.stringify([
    nodes.map(({ id, position, data }) => [id, position.x, position.y, data.settings]),
    edges.map((edge) => [edge.source, edge.sourceHandle, edge.target, edge.targetHandle]),
  ])
}
