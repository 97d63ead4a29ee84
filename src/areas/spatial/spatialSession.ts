import type { DeviceRecord } from "@/core/deviceApi"
import { logger } from "@/core/log"
import { useAuthStore } from "@/core/session"
import { publishAreaOverview } from "@/places/areaFiles"
import { type RoomScene, reconcileSceneWithObjects } from "@/places/database"
import type { RoomCable, RoomDimensions, RoomObject } from "@/places/layout"
import { getAreasRepositories } from "@/places/runtime"
import { openSpatialEditor, type SpatialEditorResult } from "./editorHost"
import { applySpatialLog, isSpatialLogLost } from "./model/applySpatialLog"
import { updateCableFallbacks } from "./model/cableFallbacks"
import { readOverviewExport } from "./model/overviewExport"
import { buildSceneDocument } from "./model/sceneDocument"
import { buildSceneCatalogRef, buildSceneDeviceList, type CatalogSource } from "./sceneContext"

export interface SpatialSessionInput {
  areaId: string
  dimensions: RoomDimensions
  objects: RoomObject[]
  cables: RoomCable[]
  /** Further objects whose assets count as in use. */
  alsoInUse: readonly (readonly RoomObject[] | undefined)[]
  devices: readonly DeviceRecord[]
  scene: RoomScene
  logTag: string
}

export interface SpatialSessionDeps {
  catalog: CatalogSource
  open: typeof openSpatialEditor
  saveExport: typeof publishAreaOverview
  warn: (...values: unknown[]) => void
  expectsSessionClosed: boolean
}

export interface SessionChanges {
  objects: RoomObject[]
  cables: RoomCable[]
  objectsChanged: boolean
  /** Null when the scene did not change. */
  scene: RoomScene | null
}

export type SpatialSessionResult =
  | { status: "failed"; error: unknown }
  | { status: "unavailable" }
  | { status: "closed"; changes: SessionChanges | null; lost: boolean }

const DEFAULT_DEPS: SpatialSessionDeps = {
  catalog: {
    userId: () => useAuthStore.getState().user?.id ?? null,
    rooms: async () => (await getAreasRepositories())?.rooms ?? null,
  },
  open: openSpatialEditor,
  saveExport: publishAreaOverview,
  warn: logger.warn,
  expectsSessionClosed: false,
}

/** One visit to the 3D editor, from the area's data to what the grower changed. */
export async function runSpatialSession(
  input: SpatialSessionInput,
  deps: SpatialSessionDeps = DEFAULT_DEPS,
): Promise<SpatialSessionResult> {
  const { areaId, dimensions, objects, alsoInUse, devices, logTag } = input
  const catalog = await buildSceneCatalogRef(deps.catalog, [objects, ...alsoInUse])
  const scene = reconcileSceneWithObjects(input.scene, new Set(objects.map(({ id }) => id)))
  const document = buildSceneDocument(
    areaId,
    dimensions,
    objects,
    catalog,
    buildSceneDeviceList(devices),
    scene,
  )
  let reply: SpatialEditorResult | false
  try {
    reply = await deps.open(document)
  } catch (error) {
    return { status: "failed", error }
  }
  if (!reply) return { status: "unavailable" }

  const { changes, lost } = summarizeSessionChanges(input, scene, reply.messages, deps)
  if (reply.outputLost) {
    deps.warn(`${logTag} la salida de Godot no se pudo leer entera`, areaId)
  }
  await storeOverviewExport(input, reply.overviewExport, deps)
  return { status: "closed", changes, lost: lost || reply.outputLost }
}

function summarizeSessionChanges(
  { areaId, objects, cables, logTag }: SpatialSessionInput,
  scene: RoomScene,
  messages: readonly unknown[],
  { warn, expectsSessionClosed }: Pick<SpatialSessionDeps, "warn" | "expectsSessionClosed">,
): { changes: SessionChanges | null; lost: boolean } {
  if (messages.length === 0) return { changes: null, lost: expectsSessionClosed }
  const result = applySpatialLog(objects, areaId, messages, scene)
  const lost = isSpatialLogLost(result, expectsSessionClosed)
  if (lost) {
    warn(`${logTag} cambios de Godot que no se guardan`, areaId, result.gaps, {
      tailLost: result.tailLost,
      sceneRejected: result.sceneRejectedCount,
      unreadable: result.unreadableCount,
    })
  }
  if (result.ruleRejections.length > 0) {
    warn(`${logTag} rule.rejected recibido`, areaId, result.ruleRejections)
  }
  const objectsChanged = result.objects !== objects
  if (!objectsChanged && !result.sceneChanged) return { changes: null, lost }
  return {
    changes: {
      objects: result.objects,
      cables: objectsChanged
        ? updateCableFallbacks(objects, result.objects, cables, result.lastObjectPositions)
        : cables,
      objectsChanged,
      scene: result.sceneChanged ? result.scene : null,
    },
    lost,
  }
}

async function storeOverviewExport(
  { areaId, logTag }: SpatialSessionInput,
  raw: unknown,
  { saveExport, warn }: SpatialSessionDeps,
): Promise<void> {
  const found = readOverviewExport(raw, areaId)
  if (found.kind === "none") return
  if (found.kind === "invalid") {
    const message = `${logTag} exportación de la sala descartada; se conserva la anterior`
    return warn(message, areaId, found.reason)
  }
  try {
    await saveExport(areaId, found.meta, found.glbCachePath)
  } catch (error) {
    warn(`${logTag} no se pudo guardar la exportación de la sala`, areaId, error)
  }
}
