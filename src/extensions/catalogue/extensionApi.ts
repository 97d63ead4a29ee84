import { client, pathSegment } from "@/core/http"
import type { ExtensionRecord } from "./model/records"

const extensionPath = (slug: string) => `/extensions/${pathSegment(slug)}`

/** A hotel's sign-in page in place of the answer says nothing about extensions. */
function readAnswer<Answer>(data: Answer): Answer {
  if (typeof data === "string" && data !== "") throw new Error("Unrecognised answer")
  return data
}

export async function listExtensions(): Promise<{ extensions?: ExtensionRecord[] }> {
  return readAnswer((await client.get("/extensions")).data)
}

export async function getExtensionDetail(slug: string): Promise<ExtensionRecord> {
  return readAnswer((await client.get(extensionPath(slug))).data)
}

export async function activateExtension(slug: string): Promise<void> {
  await client.post(`${extensionPath(slug)}/activate`)
}

export async function deactivateExtension(slug: string): Promise<void> {
  await client.delete(`${extensionPath(slug)}/deactivate`)
}
