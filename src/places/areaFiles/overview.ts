import { type AreaFileOps, areaFileOps } from "./areaFileOps"
import { areaOverviewDir, areaOverviewFileName, isAreaOverviewModel } from "./areaPaths"

/** Stores an area's exported 3D model; `meta` describes it and names its SHA-256. */
export async function publishAreaOverview(
  areaId: string,
  meta: { glbSha256: string },
  cachePath: string,
  ops: AreaFileOps = areaFileOps,
): Promise<void> {
  const folder = areaOverviewDir(areaId)
  const model = areaOverviewFileName(meta.glbSha256)
  await ops.ensureDir(folder)
  // Renamed only when complete. An unchanged model has the name of the one that is shown.
  await ops.copyFromCache(cachePath, `${folder}/model.part`)
  await ops.rename(`${folder}/model.part`, `${folder}/${model}`)
  await ops.writeText(`${folder}/meta.json.part`, JSON.stringify(meta))
  await ops.rename(`${folder}/meta.json.part`, `${folder}/meta.json`)
  for (const name of await ops.list(folder)) {
    if (isAreaOverviewModel(name) && name !== model) await ops.remove(`${folder}/${name}`)
  }
}

export function removeAreaOverview(areaId: string, ops: AreaFileOps = areaFileOps): Promise<void> {
  return ops.removeDir(areaOverviewDir(areaId))
}
