import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { MemoryRouter, Route, Routes } from "react-router"
import { afterEach, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer } from "@/core/http/testing"
import { Toaster } from "@/core/ui"
import { ExtensionDetailPage } from "./ExtensionDetailPage"

const CROP = {
  slug: "ombricrop",
  name: "OmbriCrop",
  author: "Caldrimo",
  category: "plants",
  version: "1.0.0",
  tenant_status: "inactive",
}

afterEach(cleanup)

function open(answer: (line: string) => FakeAnswer) {
  vi.stubGlobal(
    "ResizeObserver",
    class {
      observe() {}
      disconnect() {}
      unobserve() {}
    },
  )
  const sent = answerRequests(({ line }) => answer(line))
  const cache = new QueryClient({
    defaultOptions: { queries: { retry: false }, mutations: { retry: 2, retryDelay: 0 } },
  })
  render(
    <QueryClientProvider client={cache}>
      <MemoryRouter initialEntries={["/extensions/ombricrop"]}>
        <Routes>
          <Route path="/extensions/:slug" element={<ExtensionDetailPage />} />
        </Routes>
      </MemoryRouter>
      <Toaster />
    </QueryClientProvider>,
  )
  return sent
}

it.each([
  ["an unknown extension", { status: 404 }, "Extension not found."],
  ["an unreachable service", { status: 0 }, "Something went wrong."],
  ["a hotel's sign-in page", { data: "<html>" }, "Something went wrong."],
])("tells %s from the others", async (_, answer, text) => {
  open(() => answer)
  expect(await screen.findByText(text)).toBeTruthy()
})

it("shows the new status once the service has changed it", async () => {
  let tenant_status = "inactive"
  open((line) => {
    if (line.startsWith("POST")) tenant_status = "active"
    return { data: line === "GET /extensions" ? {} : { ...CROP, tenant_status } }
  })
  await userEvent.click(await screen.findByTestId("activate-btn"))
  expect(await screen.findByTestId("deactivate-btn")).toBeTruthy()
})

it("sends a deactivation once, says that it failed, and keeps the status", async () => {
  const sent = open((line) =>
    line.startsWith("DELETE")
      ? { status: 0 }
      : { data: line === "GET /extensions" ? {} : { ...CROP, tenant_status: "active" } },
  )
  await userEvent.click(await screen.findByTestId("deactivate-btn"))
  await userEvent.click(await screen.findByTestId("deactivate-confirm-btn"))

  expect(await screen.findByText("Something went wrong.")).toBeTruthy()
  expect(sent.filter(({ line }) => line.startsWith("DELETE"))).toHaveLength(1)
  await waitFor(() =>
    expect(screen.getByTestId("deactivate-btn").hasAttribute("disabled")).toBe(false),
  )
})
