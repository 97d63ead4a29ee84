import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { act, cleanup, render, screen } from "@testing-library/react"
import { MemoryRouter } from "react-router"
import { afterEach, expect, it, vi } from "vitest"
import { ProvisioningV3Screen } from "./ProvisioningV3Screen"
import { ProvisioningV3 } from "./plugins"

vi.mock("./plugins", () => ({ ProvisioningV3: {}, WifiBindV3: {} }))
vi.mock("@/provisioning/targetLink", async (original) => ({
  ...(await original<object>()),
  TargetLinkHost: () => null,
}))

afterEach(cleanup)

it("ends what the old flow does before it discards the stored attempt", async () => {
  const asked: string[] = []
  Object.assign(ProvisioningV3, {
    cancel: async () => void asked.push("cancel"),
    recoverPending: async () => {
      asked.push("recoverPending")
      return { pending: false }
    },
  })
  render(
    <QueryClientProvider client={new QueryClient()}>
      <MemoryRouter>
        <ProvisioningV3Screen />
      </MemoryRouter>
    </QueryClientProvider>,
  )
  asked.length = 0
  await act(async () => screen.getByRole("button", { name: "Empezar de nuevo" }).click())
  expect(asked).toEqual(["cancel", "recoverPending", "recoverPending"])
})
