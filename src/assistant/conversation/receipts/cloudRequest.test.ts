/*
 * Checks that the sealed request, the receipt view and the fingerprint agree with each other. One
 * oversized context runs into all the limits at once, and a second case moves a prepared request
 * to another conversation.
 */
import { expect, it } from "vitest"
import { prepareCloudRequest, rebindCloudRequest } from "./cloudRequest"
import type { TurnContext } from "./model/envelope"

const many = (count: number) => Array.from({ length: count }, (_, index) => `tag${index}`)

const context: TurnContext = {
  conversationId: null,
  mode: "ask",
  message: "x".repeat(200),
  locale: "en",
  userContext: {
    current_tab: undefined,
    relevant_tags: ["", ...many(23), ""],
    highlights: many(30).map((id) => ({ id, source: "tag", value: id, label: id })),
  },
  providerMode: "EXTERNAL_ONLY",
  tab: "rooms",
  entity: null,
  period: null,
  approvedTools: ["b", "a", "b"],
}

// The 25 tags lose their two blanks first and are then cut from 23 to 20, so tag0 to tag19 remain;
// cutting first would leave 19. The null conversation leaves no member behind at all.
it("seals exactly what will be sent", async () => {
  const { request, view, fingerprint } = await prepareCloudRequest(context)
  expect(request).not.toHaveProperty("conversation_id")
  expect(request.approved_tools).toEqual(["a", "b"])
  expect(request.user_context).toMatchObject({ relevant_tags: many(20) })
  expect(request.user_context?.highlights).toHaveLength(20)
  expect(view.messagePreview).toHaveLength(160)
  expect(fingerprint).toMatch(/^[0-9a-f]{64}$/)

  // The same question with its members in reverse order has to give the same fingerprint.
  const turned = Object.fromEntries(Object.entries(context).reverse()) as unknown as TurnContext
  expect((await prepareCloudRequest(turned)).fingerprint).toBe(fingerprint)
})

it("gets another digest in another conversation, and the same receipt", async () => {
  const prepared = await prepareCloudRequest(context)
  const bound = await rebindCloudRequest(prepared, "c1")
  expect(bound.request).toMatchObject({ conversation_id: "c1", requestDigest: bound.fingerprint })
  expect(bound.fingerprint).not.toBe(prepared.fingerprint)
  // The same object, not just an equal one: what was read and confirmed stays as it was.
  expect(bound.view).toBe(prepared.view)
})
