import { downloadFile, getPlatformKind } from "@/core/platform"

/** Gives the name under which the text was saved. */
export type SaveFile = (text: string, fileName: string) => Promise<string>

export const saveExportFile: SaveFile = async (text, fileName) => {
  if (getPlatformKind() === "native") return saveInDocuments(text, fileName)
  downloadFile(fileName, new Blob([text], { type: "application/json" }))
  return fileName
}

/** An earlier file of the day stays: it may be the only copy of another account. */
async function saveInDocuments(text: string, fileName: string): Promise<string> {
  const { Directory, Encoding, Filesystem } = await import("@capacitor/filesystem")
  const directory = Directory.Documents
  const isTaken = (path: string) =>
    Filesystem.stat({ path, directory }).then(
      () => true,
      () => false,
    )
  const dot = fileName.lastIndexOf(".")
  let path = fileName
  for (let copy = 2; await isTaken(path); copy++) {
    path = `${fileName.slice(0, dot)} (${copy})${fileName.slice(dot)}`
  }
  const encoding = Encoding.UTF8
  await Filesystem.writeFile({ path, data: text, directory, encoding, recursive: true })
  return path
}
