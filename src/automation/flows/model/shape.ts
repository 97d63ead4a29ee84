/*
 * Finds structural problems in a graph and puts into a sentence what the graph does. Both exported
 * functions first count the wires at each node and then look for zeros: none either way is a loose
 * node, none in is a source, none out is a sink. Neither changes the nodes or edges it gets.
 */
import { asWritten } from "./asWritten"
import { nodeCategory } from "./capability"
import type { LogicEdge, LogicNode } from "./types"

type Edge = Pick<LogicEdge, "source" | "target">

function nodeDegrees(
  nodes: readonly Pick<LogicNode, "id">[],
  edges: readonly Edge[],
): Map<string, { in: number; out: number }> {
  const degrees = new Map(nodes.map(({ id }) => [id, { in: 0, out: 0 }]))
  for (const edge of edges) {
    const source = degrees.get(edge.source)
    const target = degrees.get(edge.target)
    // A wire with an unknown end counts for neither node, so the node at its known end can still
    // turn out loose.
    if (!source || !target) continue
    source.out += 1
    target.in += 1
  }
  return degrees
}

const labels = (nodes: readonly LogicNode[]) => nodes.map(({ data }) => data.label).join(", ")

/** What is wrong with a graph before the service needs to be asked. */
export function validateFlowShape(
  nodes: readonly LogicNode[],
  edges: readonly Edge[],
  t = asWritten,
): string | undefined {
  if (nodes.length === 0) {
    return t("logic.problem.empty", "El flujo está vacío: agregá un disparador y una acción.")
  }
  // This also stops a single node that is wired to itself, which the search for loose nodes would
  // let through.
  if (nodes.length < 2 || edges.length === 0) {
    return t(
      "logic.problem.single",
      "Una automatización necesita al menos un disparador conectado a una acción. Un nodo suelto no se puede guardar.",
    )
  }
  const degrees = nodeDegrees(nodes, edges)
  const loose = nodes.filter(({ id }) => {
    const degree = degrees.get(id)
    return degree?.in === 0 && degree.out === 0
  })
  if (loose.length > 0) {
    return t("logic.problem.loose", "Hay nodos sin conectar: {{names}}. Conectalos o eliminalos.", {
      names: labels(loose),
    })
  }
  if (!nodes.some((node) => nodeCategory(node) === "SENSOR")) {
    return t(
      "logic.problem.no_trigger",
      "Falta un disparador (sensor, entrada digital o temporizador) que inicie la automatización.",
    )
  }
  return undefined
}

export function flowSummary(
  nodes: readonly LogicNode[],
  edges: readonly Edge[],
  t = asWritten,
): string {
  if (nodes.length === 0) return ""
  const degrees = nodeDegrees(nodes, edges)
  // Nothing is validated here: a loose node has zero both ways and is named as source and as sink.
  const sources = nodes.filter(({ id }) => degrees.get(id)?.in === 0)
  const sinks = nodes.filter(({ id }) => degrees.get(id)?.out === 0)
  // In a closed loop such as a to b to a, each node has a wire in and a wire out, so only the
  // counts can be told.
  if (sources.length === 0 || sinks.length === 0) {
    return t("logic.summary.counts", "{{nodes}} nodos y {{edges}} conexiones.", {
      nodes: nodes.length,
      edges: edges.length,
    })
  }
  return t("logic.summary.rule", "Cuando actúa {{sources}}, se ejecuta {{sinks}}.", {
    sources: labels(sources),
    sinks: labels(sinks),
  })
}
