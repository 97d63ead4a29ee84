import { screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { beforeEach, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer } from "@/core/http/testing"
import { Toaster } from "@/core/ui"
import { ROBIN, showSection, signInAs } from "../testing"
import { BillingSection } from "./BillingSection"

const movement = {
  id: "1",
  description_i18n_key: "credits.history.aiSpend",
  created_at: "2026-01-02",
}

const answers = (): Record<string, FakeAnswer> => ({
  "GET /credits/balance": { data: { balance: 5, grade: "bonsai" } },
  "GET /credits/history": {
    data: {
      items: [
        { ...movement, amount: 0 },
        { ...movement, id: "2", amount: -200 },
      ],
    },
  },
  "GET /consent": { data: { consents: [{ consent_type: "terms", granted: true }] } },
})

const newsletter = () => screen.getByTestId<HTMLButtonElement>("consent-switch-newsletter")

beforeEach(() => signInAs(ROBIN))

it("shows credits as money, with their movements", async () => {
  answerRequests(({ line }) => answers()[line] ?? {})
  showSection(<BillingSection />)
  expect((await screen.findByTestId("credits-balance-eur")).textContent).toBe("€0.05")
  expect(screen.getByTestId("credits-grade").textContent).toBe("bonsai")
  const amounts = await screen.findAllByTestId("credits-history-amount")
  expect(amounts.map(({ textContent }) => textContent)).toEqual(["+0", "-200"])
  await screen.findByTestId("consent-terms-status")
})

it("reads credits and consents again after an agreement, which can earn some", async () => {
  const sent = answerRequests(({ line }) => answers()[line] ?? {})
  showSection(<BillingSection />)
  await waitFor(() => expect(newsletter().disabled).toBe(false))
  sent.length = 0
  await userEvent.click(newsletter())
  await waitFor(() => expect(newsletter().disabled).toBe(false))
  expect(sent[0]?.body).toEqual({ items: [{ consent_type: "newsletter", granted: true }] })
  expect(sent.map(({ line }) => line).sort()).toEqual(
    [...Object.keys(answers()), "PUT /consent"].sort(),
  )
})

it.each<[string, FakeAnswer]>([
  ["a refusal", { status: 500 }],
  ["a hotel's sign-in page", { data: "<h1>Hello</h1>", headers: { "content-type": "text/html" } }],
])("never takes %s for no credits, no movements or no consent", async (_case, answer) => {
  answerRequests(() => answer)
  showSection(<BillingSection />)
  await waitFor(() => expect(screen.getAllByRole("alert")).toHaveLength(3))
  expect(screen.queryByTestId("credits-balance-eur")).toBeNull()
  expect(screen.queryByTestId("credits-history-empty")).toBeNull()
  expect(newsletter().disabled).toBe(true)
})

it("shows an agreement that arrived though its answer was lost", async () => {
  let granted = false
  answerRequests(({ line }) => {
    if (line === "PUT /consent") granted = true
    if (line === "PUT /consent") return { status: 0 }
    if (line !== "GET /consent") return answers()[line] ?? {}
    return { data: { consents: [{ consent_type: "newsletter", granted }] } }
  })
  showSection(<BillingSection />)
  await waitFor(() => expect(newsletter().disabled).toBe(false))
  await userEvent.click(newsletter())
  await waitFor(() => expect(newsletter().getAttribute("aria-checked")).toBe("true"))
})

it("says at once that a consent can't be changed offline", async () => {
  const sent = answerRequests(({ line }) => answers()[line] ?? { status: 0 })
  showSection(
    <>
      <BillingSection />
      <Toaster />
    </>,
  )
  await waitFor(() => expect(newsletter().disabled).toBe(false))
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(false)
  await userEvent.click(newsletter())
  await screen.findByText(/No connection/)
  expect(sent.filter(({ line }) => line === "PUT /consent")).toHaveLength(1)
  expect(newsletter().getAttribute("aria-checked")).toBe("false")
})
