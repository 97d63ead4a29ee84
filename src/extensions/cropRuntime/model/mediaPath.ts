const MEDIA_FOLDER = "ombricrop/media"

/** One plain name: it can't leave the folder that it is put into. */
const isPlainSegment = (segment: string) =>
  segment !== "" && segment !== "." && segment !== ".." && !/[/\\\0]/.test(segment)

export function photoPath(ownerId: string, id: string): string {
  if (!isPlainSegment(ownerId)) throw new Error(`invalid photo owner: ${ownerId}`)
  return `${MEDIA_FOLDER}/${ownerId}/${id}.jpg`
}

/** The module names files by path, and every other file of the app lies beside its own. */
export function assertMediaPath(path: string): void {
  const inside = path.startsWith(`${MEDIA_FOLDER}/`) && path.split("/").every(isPlainSegment)
  if (!inside) throw new Error(`not a photo of the crop module: ${path}`)
}
