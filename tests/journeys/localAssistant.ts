import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import type { FakePhone } from "../hosts/phone"
import { serviceAt } from "../service"

declare global {
  interface Window {
    fakePhone: FakePhone
  }
}

const card = (page: Page, id: string, state = "") =>
  page.locator(`[data-testid=local-ai-variant-${id}]${state && `[data-state=${state}]`}`)
const press = (page: Page, id: string, name: string) =>
  card(page, id).getByRole("button", { name }).click()
const pace = (page: Page, models: Partial<FakePhone["models"]>) =>
  page.evaluate((change) => void Object.assign(window.fakePhone.models, change), models)

async function ask(page: Page, question: string) {
  const field = page.getByRole("textbox", { name: "Write a message…" })
  await field.fill(question)
  await field.press("Enter")
}

/** Lets a model move into the phone, changes one's mind about another, and asks it without a network. */
export async function run(browser: Browser, baseUrl: string) {
  const service = serviceAt(baseUrl)
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true, locale: "en-GB" })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/settings?section=local-ai`)
  await page.getByRole("button", { name: "Authorize local AI" }).waitFor()

  const decisions = async () =>
    (await service.requests("/api/v1/consent"))
      .filter(({ method }) => method === "PUT")
      .flatMap(({ body }) => (body as { items: { consent_type: string }[] }).items)
      .filter(({ consent_type }) => consent_type === "local_ai")
  await context.setOffline(true)
  await page.getByRole("button", { name: "Authorize local AI" }).click()
  await page.getByText("Local AI is authorized for this account on this device.").waitFor()
  assert.deepEqual(await decisions(), [], "a decision made offline waits")
  const delivered = page.waitForResponse(
    (answer) => answer.url().endsWith("/consent") && answer.request().method() === "PUT",
  )
  await context.setOffline(false)
  assert.equal((await delivered).status(), 200)

  await page.getByRole("switch", { name: "Use local AI on this device" }).click()
  await pace(page, { stepMs: 2000 })
  await press(page, "ligera", "Download")
  await press(page, "ligera", "Pause")
  await card(page, "ligera", "paused").waitFor()
  await pace(page, { stepMs: 20 })
  await press(page, "ligera", "Resume")
  await press(page, "ligera", "Load model")
  await card(page, "ligera", "ready").waitFor()

  await pace(page, { stepMs: 2000 })
  await press(page, "equilibrada", "Change model")
  await page.getByRole("alertdialog").getByRole("button", { name: "Change model" }).click()
  await card(page, "ligera", "busy").waitFor()
  await press(page, "equilibrada", "Cancel")
  await card(page, "ligera", "ready").waitFor()

  await service.forgetRequests()
  await page.getByTestId("ai-avatar-btn").click()
  await page.getByTestId("ai-empty-state").waitFor()
  await pace(page, { tokenMs: 800 })
  await ask(page, "Is the tent too humid?")
  await page.getByText(/Humid air/).waitFor()
  await page.getByTestId("chat-stop-button").click()
  await pace(page, { tokenMs: 10 })
  await ask(page, "How much CO2 is enough?")
  await page.getByText(/an hour before the lights go off/).waitFor()

  await context.setOffline(true)
  await ask(page, "And what should I check first?")
  await page.getByText(/one of the three/).waitFor()
  await context.setOffline(false)

  const heard = await service.requests()
  const asked = heard.filter(
    ({ path, body }) => path.includes("/chat/message") || /humid|CO2/.test(JSON.stringify(body)),
  )
  assert.deepEqual(asked, [], "what is asked on the phone stays there")
  assert.equal((await decisions()).length, 0, "the grant was delivered once")
  await context.close()
}
