/*
 * Reads the extensions and switches them on and off over HTTP. What a read returns passes through
 * the record readers before a caller sees it.
 */
import { client, contentOf, pathSegment } from "@/core/http"
import { type ExtensionRecord, readExtension, readExtensions } from "./model/records"

const extensionPath = (slug: string) => `/extensions/${pathSegment(slug)}`

export async function listExtensions(): Promise<ExtensionRecord[]> {
  return readExtensions(contentOf(await client.get("/extensions")))
}

export async function getExtensionDetail(slug: string): Promise<ExtensionRecord | null> {
  return readExtension(contentOf(await client.get(extensionPath(slug))))
}

/**
 * Nothing of the answer is passed on, so a caller who needs the new status has to read the
 * extension again.
 */
export async function activateExtension(slug: string): Promise<void> {
  await client.post(`${extensionPath(slug)}/activate`)
}

export async function deactivateExtension(slug: string): Promise<void> {
  await client.delete(`${extensionPath(slug)}/deactivate`)
}
