/*
 * Builds the export bundle from a snapshot, and turns the text of a bundle back into a snapshot
 * after checking it. The checks go from JSON to format, domain and version, then to the scope, the
 * shape of the tables and last the digests. That order matters, because the casts and the digest
 * comparison rely on the shape having been checked. A broken bundle throws `OrganizerBundleError`
 * with a reason, while one of another scope throws `OrganizerScopeError`, so callers can tell the
 * two apart.
 */
import {
  type CanonicalInstant,
  isCanonicalInstant,
  makeOrganizerScope,
  type OrganizerScope,
  OrganizerScopeError,
  sameScope,
} from "@/organizer/data/scope"
import { EXPORT_TABLES, type ExportTableName, ORGANIZER_EXPORT_TABLES } from "./exportTables"
import {
  type OrganizerScopeRow,
  type OrganizerSnapshot,
  type SnapshotDigests,
  type SnapshotRow,
  snapshotDigests,
} from "./snapshot"

/** The file that a grower keeps. Its tables are those of the first schema version. */
export interface OrganizerExportBundle {
  manifest: {
    format: 1
    domain: "organizer"
    schemaVersion: 1
    createdAt: CanonicalInstant
    principalId: string
    workspaceId: string
    scopeRowSha256: string
    tables: SnapshotDigests["tables"]
    media: []
  }
  data: {
    scopeRow: OrganizerScopeRow
    tables: Record<ExportTableName, SnapshotRow[]>
  }
}

type BundleFault = "shape" | "format" | "domain" | "version" | "hash"

class OrganizerBundleError extends Error {
  override readonly name = "OrganizerBundleError"
  readonly reason: BundleFault

  constructor(reason: BundleFault, message: string) {
    super(message)
    this.reason = reason
  }
}

export async function bundleOf(
  snapshot: OrganizerSnapshot,
  createdAt: CanonicalInstant,
): Promise<OrganizerExportBundle> {
  const { scope, scopeRow, tables } = snapshot
  const digests = await snapshotDigests(snapshot)
  return {
    manifest: {
      format: 1,
      domain: "organizer",
      schemaVersion: 1,
      createdAt,
      principalId: scope.principalId,
      workspaceId: scope.workspaceId,
      scopeRowSha256: digests.scopeRowSha256,
      tables: digests.tables,
      media: [],
    },
    data: { scopeRow, tables },
  }
}

type Members = Record<string, unknown>

const isObject = (value: unknown): value is Members =>
  typeof value === "object" && value !== null && !Array.isArray(value)

/**
 * Lower case only, since digests are later compared as plain strings.
 */
const isDigest = (value: unknown) => typeof value === "string" && /^[0-9a-f]{64}$/.test(value)

/**
 * `asserts met` narrows the types for the lines after the call, which is why `bundle.manifest` can
 * be read without a cast.
 */
function demand(met: boolean, reason: BundleFault, message: string): asserts met {
  if (!met) throw new OrganizerBundleError(reason, message)
}

/** Gives what the text holds once it is proven to be whole and this scope's own. */
export async function verifyOrganizerExport(
  text: string,
  scope: OrganizerScope,
): Promise<OrganizerSnapshot> {
  const bundle = parse(text)
  demand(
    isObject(bundle) && isObject(bundle.manifest) && isObject(bundle.data),
    "shape",
    "el paquete no tiene manifest y datos",
  )
  const { manifest, data } = bundle
  demand(manifest.format === 1, "format", "formato de paquete no soportado")
  demand(manifest.domain === "organizer", "domain", "el paquete no es del Organizer")
  demand(manifest.schemaVersion === 1, "version", "versión de esquema no soportada")
  // Compared before the tables are looked at, so a bundle of another user is reported as such even
  // if its tables are damaged too.
  if (!sameScope(scopeOf(manifest), scope)) {
    throw new OrganizerScopeError("el paquete es de otro principal o workspace")
  }
  checkShape(manifest, data)

  // `checkShape` has proven the containers, not the cells: those stay `unknown` until
  // `writeOrganizerSnapshot` checks instants and value types.
  const { scopeRow, tables } = data as unknown as OrganizerExportBundle["data"]
  const expected = manifest as unknown as OrganizerExportBundle["manifest"]
  const found = await snapshotDigests({ scopeRow, tables })
  demand(found.scopeRowSha256 === expected.scopeRowSha256, "hash", "hash de la fila de ámbito")
  for (const [table] of EXPORT_TABLES) {
    const { rows, sha256 } = expected.tables[table]
    // The count goes first, so a lost row is named as such: a manifest with 1 note and data with 0
    // fails with "recuento de notes", not with a hash.
    demand(found.tables[table].rows === rows, "hash", `recuento de ${table}`)
    demand(found.tables[table].sha256 === sha256, "hash", `hash de ${table}`)
  }
  return { format: 1, scope, scopeRow, tables }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    throw new OrganizerBundleError("shape", "el paquete no es JSON")
  }
}

/**
 * Invalid ids become a "shape" fault here, because a scope error would say that the bundle belongs
 * to someone else.
 */
function scopeOf({ principalId, workspaceId }: Members): OrganizerScope {
  try {
    return makeOrganizerScope(principalId, workspaceId)
  } catch {
    throw new OrganizerBundleError(
      "shape",
      "el manifest no identifica un principal y un workspace válidos",
    )
  }
}

function checkShape(manifest: Members, data: Members): void {
  const { tables: listed } = manifest
  const { tables: held } = data
  demand(
    isObject(listed) && isObject(held) && isObject(data.scopeRow),
    "shape",
    "faltan tablas o fila de ámbito",
  )
  // Unknown names are refused on both sides, and the next loop demands each known table, so
  // together they allow exactly the exported set. `hasOwn` keeps inherited names such as
  // "toString" from passing as tables.
  for (const name of [...Object.keys(listed), ...Object.keys(held)]) {
    demand(Object.hasOwn(ORGANIZER_EXPORT_TABLES, name), "shape", `tabla desconocida: ${name}`)
  }
  for (const [table] of EXPORT_TABLES) {
    const entry = listed[table]
    const rows = held[table]
    demand(
      isObject(entry) && Number.isInteger(entry.rows) && isDigest(entry.sha256),
      "shape",
      `manifest incompleto en ${table}`,
    )
    demand(Array.isArray(rows) && rows.every(isObject), "shape", `filas inválidas en ${table}`)
  }
  demand(isDigest(manifest.scopeRowSha256), "shape", "falta el hash de la fila de ámbito")
  demand(isCanonicalInstant(manifest.createdAt), "shape", "fecha de creación inválida")
  demand(
    Array.isArray(manifest.media) && manifest.media.length === 0,
    "shape",
    "el paquete declara media y esta versión no la soporta",
  )
}
