import { client } from "@/core/http"

export async function putTermsConsent(): Promise<void> {
  await client.put("/consent", { items: [{ consent_type: "terms", granted: true }] })
}
