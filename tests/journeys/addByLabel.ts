/*
 * Adds a controller on a phone-sized page by way of its code, reloads while the connection is
 * being made, and expects the set-up to go on at the naming step. The new device must then appear
 * in the list under the name given and be asked for at the service by that name.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import { serviceAt } from "../service"

/** A controller is added by its printed code, and the app is killed in the middle. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/provisioning-v3`)

  await press(page, "Introducir código")
  await press(page, "Seleccionar dispositivo")
  await page.getByLabel("Contraseña").fill("sunflowers")
  // Tries to scroll the frame by code and adds both offsets, so a move in either direction gives
  // more than 0.
  const moved = await page.locator("#product-frame").evaluate((frame) => {
    frame.scrollTo(20, 20)
    return frame.scrollLeft + frame.scrollTop
  })
  assert.equal(moved, 0, "the scene stays in its frame")
  await press(page, "Continuar")
  // Waiting for the countdown makes sure the reload falls while the device is still connecting.
  await page.getByText(/Conectando el equipo… \d:\d\d/).waitFor()
  await page.reload()

  await page.getByLabel("Nombre").fill("Tent nine")
  await press(page, "Continuar")
  await press(page, "Omitir")
  await page.getByText("Paso 3 de 3").waitFor()
  await press(page, "Omitir")
  await page.getByText("Dispositivo añadido").waitFor()
  await press(page, "Ver mis dispositivos")
  await page.waitForURL("**/devices")
  await page.getByText("Tent nine").first().waitFor()
  await service.device("Tent nine")
  await context.close()
}

const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click()
