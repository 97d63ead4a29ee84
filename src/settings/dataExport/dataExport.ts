import { CapacitorHttp } from "@capacitor/core"
import { Directory } from "@capacitor/filesystem"
import { isEndToEndMode } from "@/core/config"
import { base64ToBlob, blobToBase64, replaceFile } from "@/core/files"
import { client, getAuthTokenFromStorage } from "@/core/http"
import { downloadFile, isNativeRuntime } from "@/core/platform"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"

const PATH = "/account/export"
const FILE_NAME = "caldrimo_data_export.zip"
const ZIP = "application/zip"
/** "PK" and a control character, in Base64. */
const ZIP_START = "UEs"

export async function requestDataExport(): Promise<Blob> {
  if (isEndToEndMode()) return new Blob([JSON.stringify({ core: {}, ai: {} })], { type: ZIP })
  const archive = isNativeRuntime() ? await requestThroughHost() : await requestFromPage()
  const start = await blobToBase64(archive.slice(0, 3))
  if (!start.startsWith(ZIP_START)) throw new Error("export is no archive")
  return archive
}

async function requestFromPage(): Promise<Blob> {
  const { data } = await client.post<Blob>(PATH, undefined, { responseType: "blob" })
  return data
}

/** The phone's web view can't read the archive itself. */
async function requestThroughHost(): Promise<Blob> {
  const owner = ownerKeyOfUser(useAuthStore.getState().user)
  const token = getAuthTokenFromStorage()
  const answer = await CapacitorHttp.post({
    url: `${client.defaults.baseURL ?? ""}${PATH}`,
    headers: token ? { Authorization: `Bearer ${token}` } : {},
    responseType: "blob",
  })
  if (answer.status < 200 || answer.status > 299) {
    throw new Error(`export request failed: ${answer.status}`)
  }
  // The next user's phone is no place for this one's data.
  if (ownerKeyOfUser(useAuthStore.getState().user) !== owner) {
    throw new Error("auth-identity-changed")
  }
  return base64ToBlob(answer.data, ZIP)
}

export async function saveDataExport(archive: Blob): Promise<void> {
  if (!isNativeRuntime()) return downloadFile(FILE_NAME, archive)
  await replaceFile(FILE_NAME, Directory.Documents, await blobToBase64(archive))
}
