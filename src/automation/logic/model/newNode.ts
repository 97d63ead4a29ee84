import { type LogicNode, type NodeDraft, nodeWidth } from "@/automation/flows"

type Placed = Pick<LogicNode, "position" | "data">

/** The first number that no node id ends with yet. */
export function nextNodeNumber(nodes: readonly Pick<LogicNode, "id">[]): number {
  const used = nodes.map(({ id }) => Number(/_(\d+)$/.exec(id)?.[1] ?? -1))
  return Math.max(-1, ...used) + 1
}

const ROW = 130
const gridPlace = (index: number) => ({
  x: 60 + (index % 3) * 150,
  y: 90 + Math.floor(index / 3) * ROW,
})

/** Three in a row; a place that a wide or moved node covers is left out. */
export function placeNode(draft: NodeDraft, number: number, others: readonly Placed[]): LogicNode {
  const width = nodeWidth(draft.data)
  const covers = ({ x, y }: Placed["position"]) =>
    others.some(
      ({ position, data }) =>
        Math.abs(position.y - y) < ROW &&
        position.x < x + width &&
        x < position.x + nodeWidth(data),
    )
  let index = others.length
  while (covers(gridPlace(index))) index += 1
  return { ...draft, id: `logic_node_${number}`, position: gridPlace(index) }
}
