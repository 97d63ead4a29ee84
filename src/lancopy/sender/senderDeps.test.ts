/*
 * Checks that `withAreas` stays tied to the user who was signed in when the dependencies were
 * made: u1's read works, and after u2 signs in the same object refuses.
 */
import { expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { createTestConnections } from "@/core/sqlite/testing"
import { openAreasAtBoot } from "@/places/runtime"
import { realSenderDeps } from "./senderDeps"

async function signIn(uid: string) {
  useAuthStore.setState({ user: { id: uid, tenant_id: "t" } })
  await openAreasAtBoot({
    target: "native",
    pluginAvailable: true,
    nativeSqlite: async () => createTestConnections(),
    webSqlite: () => Promise.reject(new Error("not the browser")),
  })
}

it("sends nobody else's areas when another user signs in after pairing", async () => {
  vi.spyOn(console, "info").mockImplementation(() => {})
  await signIn("u1")
  const deps = await realSenderDeps()
  const read = vi.fn(async () => "areas")
  expect(await deps.withAreas(read)).toBe("areas")
  await signIn("u2")
  await expect(deps.withAreas(read)).rejects.toMatchObject({ code: "UNEXPECTED" })
  // One call in total shows that the refusal came before `read` ran again.
  expect(read).toHaveBeenCalledOnce()
})
