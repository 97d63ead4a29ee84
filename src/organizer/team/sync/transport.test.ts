import { expect, it } from "vitest"
import { createTeamTransport } from "./transport"

it.each([
  [200, "Please sign in", { kind: "network" }],
  [200, "", { kind: "response", response: { status: 200, body: "" } }],
  [503, "Try later", { kind: "response", response: { status: 503, body: "Try later" } }],
])("takes %i with %j for what it is", async (status, data, answer) => {
  const transport = createTeamTransport(async () => ({ status, data }))
  expect(await transport.revoke(1, true)).toEqual(answer)
})
