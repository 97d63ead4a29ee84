import { client, contentOf, pathSegment } from "@/core/http"
import type { ExtensionRecord } from "./model/records"

const extensionPath = (slug: string) => `/extensions/${pathSegment(slug)}`

export async function listExtensions(): Promise<{ extensions?: ExtensionRecord[] }> {
  return contentOf(await client.get("/extensions"))
}

export async function getExtensionDetail(slug: string): Promise<ExtensionRecord> {
  return contentOf(await client.get(extensionPath(slug)))
}

export async function activateExtension(slug: string): Promise<void> {
  await client.post(`${extensionPath(slug)}/activate`)
}

export async function deactivateExtension(slug: string): Promise<void> {
  await client.delete(`${extensionPath(slug)}/deactivate`)
}
