/*
 * Sends the scene as JSON to the 3D editor of the platform, a Capacitor plugin on native or the
 * desktop bridge elsewhere, and brings both replies into one form. The desktop reply carries its
 * model as base64 text, which is checked, written to the cache folder and replaced by a path. A
 * model that can't be written costs the path but not the messages of the visit.
 */
import { registerPlugin } from "@capacitor/core"
import { Directory, Filesystem } from "@capacitor/filesystem"
import { sha256Hex } from "@/core/digest"
import { getDesktopBridge, isNativeRuntime } from "@/core/platform"
import { isDesktopOverviewExport } from "./model/overviewExport"
import type { SceneDocument } from "./model/sceneDocument"

/**
 * Everything is optional or unknown because the reply comes from outside TypeScript; readReply
 * turns it into dependable defaults.
 */
interface SpatialEditorReply {
  transforms?: unknown
  overview?: unknown
  brokenLines?: number
  outputUnreadable?: boolean
}

const GodotBridge = registerPlugin<{
  open(options: { scene: string }): Promise<SpatialEditorReply>
}>("GodotBridge")

export interface SpatialEditorResult {
  messages: unknown[]
  overviewExport: unknown
  outputLost: boolean
}

/**
 * The same path serves each export, so a new model replaces the one before.
 */
const MODEL_CACHE_PATH = "godot_overview_out/sala.glb"

/** Opens the 3D editor and waits until the grower leaves it; false where there is none. */
export async function openSpatialEditor(
  document: SceneDocument,
): Promise<SpatialEditorResult | false> {
  const scene = JSON.stringify(document)
  if (isNativeRuntime()) return readReply(await GodotBridge.open({ scene }))
  const editor = getDesktopBridge()?.godot
  if (!editor) return false
  const result = readReply((await editor.open(scene)) as SpatialEditorReply)
  return { ...result, overviewExport: await materializeDesktopOverview(result.overviewExport) }
}

/**
 * An absent brokenLines becomes NaN, which isn't above 0, so it doesn't mark the output as lost.
 */
function readReply(reply: SpatialEditorReply): SpatialEditorResult {
  const { transforms, overview, brokenLines, outputUnreadable } = reply
  return {
    messages: Array.isArray(transforms) ? transforms : [],
    overviewExport: overview ?? null,
    outputLost: Number(brokenLines) > 0 || outputUnreadable === true,
  }
}

/** Writes the model that came as text into the cache folder, as the phone's editor leaves it. */
async function materializeDesktopOverview(raw: unknown): Promise<unknown> {
  // Anything of another form, null included, goes back unchanged.
  if (!isDesktopOverviewExport(raw)) return raw
  const { metaJson, glbBase64, glbBytes, glbSha256 } = raw
  // What is returned when the model can't be stored: the export without its base64 text and
  // without a glbPath.
  const unwritten = { metaJson, glbBytes, glbSha256 }
  try {
    // atob gives one character per byte, so each char code is the byte itself. It throws on
    // malformed text, which ends in the catch below.
    const bytes = Uint8Array.from(atob(glbBase64), (char) => char.charCodeAt(0))
    const isWhole =
      bytes.length === glbBytes && (await sha256Hex(bytes)) === glbSha256.toLowerCase()
    // Length and digest must both match before anything is written, so a model that was cut short
    // doesn't replace the cached one.
    if (!isWhole) return unwritten
    // With no encoding given, Filesystem takes data as base64 and stores the decoded bytes. The
    // recursive option creates the folder when it isn't there.
    await Filesystem.writeFile({
      path: MODEL_CACHE_PATH,
      directory: Directory.Cache,
      data: glbBase64,
      recursive: true,
    })
    return { ...unwritten, glbPath: MODEL_CACHE_PATH }
  } catch {
    return unwritten
  }
}
