import { client, pathSegment } from "@/core/http"
import type { ExtensionRecord } from "./model/records"

const extensionPath = (slug: string) => `/extensions/${pathSegment(slug)}`

export async function listExtensions(): Promise<{ extensions?: ExtensionRecord[] }> {
  return (await client.get("/extensions")).data
}

export async function getExtensionDetail(slug: string): Promise<ExtensionRecord> {
  return (await client.get(extensionPath(slug))).data
}

export async function activateExtension(slug: string): Promise<void> {
  await client.post(`${extensionPath(slug)}/activate`)
}

export async function deactivateExtension(slug: string): Promise<void> {
  await client.delete(`${extensionPath(slug)}/deactivate`)
}
