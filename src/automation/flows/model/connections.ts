import { connectionInsight, type Described } from "./insights"
import { stripPortSuffix } from "./ports"
import type { LogicEdge, LogicNode } from "./types"

type Wire = readonly [source: string, target: string]

/** Whether a new wire would let a signal come back to where it started. */
export function wouldCreateCycle(wires: readonly Wire[], source: string, target: string): boolean {
  const reached = new Set([target])
  // A set also visits what is added to it on the way.
  for (const node of reached) {
    for (const [from, to] of wires) if (from === node) reached.add(to)
  }
  return reached.has(source)
}

export type ProposedEdge = Omit<LogicEdge, "id">

const portOf = (handle: string | null | undefined) => stripPortSuffix(handle ?? "")

/** Only a gate has a use for several signals at one input. */
export function isInputTaken(
  proposed: ProposedEdge,
  target: Pick<LogicNode, "data">,
  edges: readonly ProposedEdge[],
): boolean {
  return (
    target.data.capability_id !== "logic.gate" &&
    edges.some(
      (edge) =>
        edge.target === proposed.target &&
        portOf(edge.targetHandle) === portOf(proposed.targetHandle),
    )
  )
}

export function acceptsConnection(
  proposed: ProposedEdge,
  nodes: readonly (Described & Pick<LogicNode, "id">)[],
  edges: readonly ProposedEdge[],
): boolean {
  const source = nodes.find(({ id }) => id === proposed.source)
  const target = nodes.find(({ id }) => id === proposed.target)
  if (!source || !target) return false
  const wires = edges.map((edge): Wire => [edge.source, edge.target])
  if (wouldCreateCycle(wires, source.id, target.id)) return false
  if (isInputTaken(proposed, target, edges)) return false
  return connectionInsight(source, target, proposed.sourceHandle, proposed.targetHandle)
    .isStrictlyAllowed
}
