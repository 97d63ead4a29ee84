import { downloadFile, getPlatformKind, saveInDocuments } from "@/core/platform"

/** Gives the name under which the text was saved. */
export type SaveFile = (text: string, fileName: string) => Promise<string>

export const saveExportFile: SaveFile = async (text, fileName) => {
  if (getPlatformKind() === "native") return saveInDocuments(text, fileName)
  downloadFile(fileName, new Blob([text], { type: "application/json" }))
  return fileName
}
