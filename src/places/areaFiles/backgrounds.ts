import { Directory } from "@capacitor/filesystem"
import {
  blobToBase64,
  localFileResolver,
  partPath,
  replaceFile,
  scaleImageToJpeg,
} from "@/core/files"
import { areaFileOps } from "./areaFileOps"
import { areaBackgroundPath } from "./areaPaths"
import { removeAreaOverview } from "./overview"

const LONGEST_SIDE = 1600
const QUALITY = 0.82

interface AreaFile {
  kind: "background" | "decoration"
  path: string
}

/** The areas' own record of their files. */
interface AreaFileRows {
  listRoomFiles(areaId: string): Promise<AreaFile[]>
  setBackground(areaId: string, path: string): Promise<string | null>
  removeFile(areaId: string, kind: AreaFile["kind"], path: string): Promise<void>
}

interface Repositories<Operation extends keyof AreaFileRows> {
  files: Pick<AreaFileRows, Operation>
}

async function deleteQuietly(path: string): Promise<void> {
  await areaFileOps.remove(path).catch(() => localFileResolver.invalidate(path))
}

async function findBackground(
  { files }: Repositories<"listRoomFiles">,
  areaId: string,
): Promise<string | null> {
  const found = (await files.listRoomFiles(areaId)).find(({ kind }) => kind === "background")
  return found?.path ?? null
}

export async function setAreaBackground(
  { files }: Repositories<"setBackground">,
  areaId: string,
  image: Blob,
): Promise<string> {
  const path = areaBackgroundPath(areaId)
  const data = await blobToBase64(await scaleImageToJpeg(image, LONGEST_SIDE, QUALITY))
  let previous: string | null = null
  await replaceFile(path, Directory.Data, data, async () => {
    previous = await files.setBackground(areaId, path)
  })
  localFileResolver.invalidate(path)
  if (previous && previous !== path) await deleteQuietly(previous)
  return localFileResolver.resolve(path)
}

export async function removeAreaBackground(
  repositories: Repositories<"listRoomFiles" | "removeFile">,
  areaId: string,
): Promise<void> {
  const path = await findBackground(repositories, areaId)
  if (!path) return
  await repositories.files.removeFile(areaId, "background", path)
  await deleteQuietly(path)
}

export async function getAreaBackgroundUrl(
  repositories: Repositories<"listRoomFiles">,
  areaId: string,
): Promise<string | null> {
  const path = await findBackground(repositories, areaId)
  return path ? localFileResolver.resolve(path).catch(() => null) : null
}

/** Deletes the files alone: their rows go with the area. */
export async function removeAreaFiles(
  { files }: Repositories<"listRoomFiles">,
  areaId: string,
): Promise<void> {
  for (const { path } of await files.listRoomFiles(areaId)) await deleteQuietly(path)
  await deleteQuietly(partPath(areaBackgroundPath(areaId)))
  await removeAreaOverview(areaId).catch(() => undefined)
}
