/*
 * Builds two rules in the editor, the first by dragging with a mouse and the second by tapping,
 * each in a page of its own under the same account. Nodes are addressed by the order of their
 * creation, so the numbers given to port depend on the sequence of addEntity and addFunction
 * calls. The first rule is also watched at work: readings are changed at the service and the relay
 * is read from the overview. Both are opened again from the list to see that wires and values were
 * kept.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"
import { type ServiceControl, serviceAt } from "../service"

const TENT = "Flower tent"

/** Draws a rule, sees it at work on the relay, and finds it again as it was. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const { id } = await service.device(TENT)
  await dosesByMouse(browser, baseUrl, service, id)
  await joinsSignalsByTouch(browser, baseUrl, id)
}

async function dosesByMouse(
  browser: Browser,
  baseUrl: string,
  service: ServiceControl,
  device: string,
) {
  // Above the target of 800 set below, so the relay has a reason to be off when the rule starts.
  await service.setReadings(TENT, { co2_ppm: 1200 })
  const page = await openEditor(await openPage(browser, { url: baseUrl }), baseUrl)
  // The nodes become 0 for the sensor, 1 for the relay and 2 for the controller.
  await addEntity(page, device, "sensors", "co2_ppm")
  await addEntity(page, device, "relays", "out_2_state")
  await addFunction(page, "logic.co2_controller")

  await drag(page, port(page, 0, "out"), port(page, 1, "in"))
  assert.equal(await page.locator(".react-flow__edge").count(), 0, "a number can't drive a relay")
  await page.getByText("Put a comparator").waitFor()
  // The controller turns the number into an on/off signal, which the relay accepts: sensor to
  // controller, controller to relay, two wires.
  await drag(page, port(page, 0, "out"), port(page, 2, "co2"))
  await drag(page, port(page, 2, "co2_relay"), port(page, 1, "in"))
  await expectWires(page, 2)

  await page.getByTestId("logic-node").filter({ hasText: "CO2 Controller" }).click()
  await page.getByTestId("logic-field-target").fill("800")
  await page.keyboard.press("Escape")
  await page.getByTestId("logic-canvas-back").click()
  // Going back with unsaved work asks first, and cancelling keeps the editor open with the rule in
  // it.
  await page.getByTestId("unsaved-confirm").getByRole("button", { name: "Cancel" }).click()
  await page.getByTestId("logic-verify").click()
  await page.getByTestId("logic-verify-valid").waitFor()
  await page.keyboard.press("Delete")
  assert.equal(await page.getByTestId("logic-node").count(), 3, "what is verified stays as it is")
  await page.getByText("Runs until").waitFor()
  await page.getByRole("switch", { name: "without an end" }).click()
  await page.getByText("Runs until").waitFor({ state: "detached" })
  await page.getByTestId("logic-verify-save").click()
  await page.waitForURL(({ pathname }) => pathname === "/automation")

  // A locator looks for its element at each use, so it can be made before the overview is opened.
  const relay = page.getByTestId("ov2-device-card").filter({ hasText: TENT }).first()
  const shows = (state: string) =>
    relay.locator(`[data-testid=ov2-relay-2][data-state=${state}]`).waitFor()
  await page.goto(`${baseUrl}/overview`)
  await shows("off")
  // 500 is below 800 and switches the relay on; 1200 is above it and switches it off again. Seeing
  // both changes rules out a relay that just stayed as it was.
  await service.setReadings(TENT, { co2_ppm: 500 })
  await shows("on")
  await service.setReadings(TENT, { co2_ppm: 1200 })
  await shows("off")

  await reopenLast(page, baseUrl)
  await expectWires(page, 2)
  await page.getByTestId("logic-node").filter({ hasText: "CO2 Controller" }).click()
  assert.equal(await page.getByTestId("logic-field-target").inputValue(), "800")
  await page.context().close()
}

async function joinsSignalsByTouch(browser: Browser, baseUrl: string, device: string) {
  const page = await openEditor(await openPage(browser, { url: baseUrl, size: PHONE }), baseUrl)
  for (const timer of [0, 1, 2]) {
    await addFunction(page, "schedule.window")
    // The next node is added only when this one is drawn, which keeps the numbers 0 to 2 for the
    // timers, 3 for the gate and 4 for the relay.
    await page.locator(`[data-id=logic_node_${timer}]`).waitFor()
  }
  await addFunction(page, "logic.gate:OR")
  await addEntity(page, device, "relays", "out_3_state")
  // Three wires end at the same input of the gate. With the one from the gate to the relay that
  // makes four.
  for (const timer of [0, 1, 2]) {
    await port(page, timer, "out").tap()
    await port(page, 3, "in").tap()
    await expectWires(page, timer + 1)
  }
  await port(page, 3, "out").tap()
  await port(page, 4, "in").tap()
  await expectWires(page, 4)
  await save(page)
  await reopenLast(page, baseUrl)
  await expectWires(page, 4)
  await page.context().close()
}

async function openEditor(page: Page, baseUrl: string): Promise<Page> {
  await page.emulateMedia({ reducedMotion: "reduce" })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/automation`)
  await page.getByTestId("open-logic-engine-btn").click()
  return page
}

/**
 * The id names a connection point of the node, such as "out" or "co2_relay".
 */
const port = (page: Page, node: number, id: string) =>
  page.locator(`[data-id=logic_node_${node}] .react-flow__handle[data-handleid=${id}]`)

async function addEntity(page: Page, device: string, group: string, key: string) {
  await page.getByTestId("logic-topbar-devices").click()
  const entity = page.getByTestId(`logic-entity-${device}-${key}`)
  const row = page.getByTestId(`logic-group-${device}-${group}`)
  // isVisible answers at once without waiting, so the group's row must be there before the
  // question makes sense.
  await row.waitFor()
  // The group may be open already, and then its row needs no click.
  if (!(await entity.isVisible())) await row.click()
  await entity.click()
}

async function addFunction(page: Page, key: string) {
  await page.getByTestId("logic-topbar-funciones").click()
  await page.getByTestId(`logic-fn-${key}`).click()
}

/**
 * Uses single mouse steps, so the wire is pulled from one handle to the other as a hand would do
 * it.
 */
async function drag(page: Page, from: ReturnType<typeof port>, to: ReturnType<typeof port>) {
  await from.hover()
  await page.mouse.down()
  await to.hover()
  await page.mouse.up()
}

/**
 * Waits for the exact number: a wire too many fails just like a missing one.
 */
const expectWires = (page: Page, count: number) =>
  page.waitForFunction(
    (wanted) => document.querySelectorAll(".react-flow__edge").length === wanted,
    count,
  )

async function save(page: Page) {
  await page.getByTestId("logic-verify").click()
  await page.getByTestId("logic-verify-valid").waitFor()
  await page.getByTestId("logic-verify-save").click()
  // Leaving the editor is the sign that the rule was accepted, so the list can be opened
  // afterwards.
  await page.waitForURL(({ pathname }) => pathname === "/automation")
}

async function reopenLast(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/automation`)
  // Takes the last entry, so the rule to be looked at must be the one saved last.
  await page.getByTestId("logic-flows-list").getByRole("button").last().click()
}
