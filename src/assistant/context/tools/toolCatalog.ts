import { canonicalJsonStrict, sha256Hex } from "@/core/digest"
import type { LocalToolDefinition } from "./model/localTools"

type CatalogTool = Pick<LocalToolDefinition, "name" | "schema">

/** The tools that one on-device answer was offered, with a digest by which they can be checked. */
export interface LocalToolCatalog {
  readonly version: string
  readonly digest: string
  readonly tools: readonly CatalogTool[]
}

const issued = new WeakSet<object>()

export async function buildToolCatalog(input: {
  version: string
  tools: readonly CatalogTool[]
}): Promise<LocalToolCatalog> {
  const { version } = input
  const tools = input.tools
    .map(({ name, schema }) => ({ name, schema }))
    .sort((one, other) => (one.name < other.name ? -1 : 1))
  const names = new Set(tools.map(({ name }) => name))
  if (!version.trim() || names.size < tools.length || tools.some(({ name }) => !name.trim())) {
    throw new Error("CATALOG_INVALID")
  }
  const digest = await sha256Hex(canonicalJsonStrict({ version, tools }))
  const catalog = Object.freeze({ version, digest, tools: Object.freeze(tools) })
  issued.add(catalog)
  return catalog
}

/** Tells a catalogue made here from a look-alike. */
export const isIssuedToolCatalog = (value: unknown): boolean =>
  typeof value === "object" && value !== null && issued.has(value)
