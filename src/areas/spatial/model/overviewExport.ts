import { z } from "zod"
import { type MetaRefusal, type RoomSceneMeta, validateRoomSceneMeta } from "@/areas/stage"

const MAX_MODEL_BYTES = 8 * 1024 * 1024

/** The desktop shell has no folder in common with the program, and sends the model itself. */
const desktopExport = z
  .object({
    metaJson: z.string(),
    glbBase64: z.string(),
    glbBytes: z.int().min(0).max(MAX_MODEL_BYTES),
    glbSha256: z.string(),
  })
  .refine(({ glbBase64, glbBytes }) => glbBase64.length <= Math.ceil(glbBytes / 3) * 4)

export type DesktopOverviewExport = z.infer<typeof desktopExport>

export function isDesktopOverviewExport(raw: unknown): raw is DesktopOverviewExport {
  return desktopExport.safeParse(raw).success
}

export type ExportRefusal =
  | "native_shape"
  | "meta_unreadable"
  | "glb_unreadable"
  | "meta_json"
  | MetaRefusal
  | "sha_mismatch"
  | "bytes_mismatch"

export type OverviewExportCheck =
  | { kind: "none" }
  | { kind: "invalid"; reason: ExportRefusal }
  | { kind: "valid"; meta: RoomSceneMeta; glbCachePath: string }

export function readOverviewExport(raw: unknown, areaId: string): OverviewExportCheck {
  const invalid = (reason: ExportRefusal) => ({ kind: "invalid", reason }) as const
  if (raw == null) return { kind: "none" }
  const found = z.record(z.string(), z.unknown()).safeParse(raw).data
  if (!found) return invalid("native_shape")
  const { metaJson, glbPath, glbBytes, glbSha256 } = found
  if (typeof metaJson !== "string") return invalid("meta_unreadable")
  if (
    typeof glbPath !== "string" ||
    glbPath.trim() === "" ||
    typeof glbSha256 !== "string" ||
    typeof glbBytes !== "number"
  ) {
    return invalid("glb_unreadable")
  }
  let described: unknown
  try {
    described = JSON.parse(metaJson)
  } catch {
    return invalid("meta_json")
  }
  const check = validateRoomSceneMeta(described, areaId)
  if (!check.ok) return invalid(check.reason)
  if (check.meta.glbSha256 !== glbSha256.toLowerCase()) return invalid("sha_mismatch")
  if (check.meta.glbBytes !== glbBytes) return invalid("bytes_mismatch")
  return { kind: "valid", meta: check.meta, glbCachePath: glbPath }
}
