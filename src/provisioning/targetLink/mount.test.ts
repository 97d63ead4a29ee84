/*
 * Runs the mounted scene in the test's document: snapshots go in through update, clicks and typed
 * values through the shadow root, and the intents that come out are collected in asked. Each test
 * starts on a fresh mount, show() counts the revision up from there, and the teardown checks that
 * destroy leaves the shadow root empty.
 */
import { afterEach, beforeEach, expect, it } from "vitest"
import type { TargetLinkIntent } from "./model/snapshot"
import { mountTargetLink, type TargetLinkHandle } from "./mount"
import { part } from "./scene/elements"
import { sceneInput } from "./testing"

let container: HTMLElement
let scene: TargetLinkHandle
let asked: TargetLinkIntent[]
let revision: number

const shell = () => container.shadowRoot?.querySelector<HTMLElement>("#c14-shell") as HTMLElement
const press = (id: string) => part(shell(), id).click()
const shownText = (id: string) => part(shell(), id).textContent
const frame = () => new Promise((resolve) => requestAnimationFrame(resolve))

/** Reduced motion ends each segment on its first frame. */
async function show(changes: Parameters<typeof sceneInput>[0]) {
  // An update needs a newer revision than the last one, or it is refused.
  revision += 1
  expect(scene.update(sceneInput({ ...changes, revision }))).toBe(true)
  // One frame isn't enough: the end of a segment may start another, as on the way to the cloud,
  // and each takes a frame.
  for (let frames = 0; frames < 8; frames++) await frame()
}
function type(id: string, value: string) {
  part<HTMLInputElement>(shell(), id).value = value
}

beforeEach(() => {
  container = document.body.appendChild(document.createElement("div"))
  asked = []
  revision = 1
  scene = mountTargetLink(container, sceneInput(), (event) => {
    if (event.kind === "intent") asked.push(event.intent)
  })
})
afterEach(() => {
  scene.destroy()
  expect(container.shadowRoot?.childNodes).toHaveLength(0)
  container.remove()
})

const networks = [
  { id: "barn", label: "Barn" },
  { id: "open", label: "Café", passwordRequired: false },
]

it("sends a password once, only to the network that it was typed for", async () => {
  await show({ phase: "wifi", data: { networks } })
  // There is no password yet, so the press reports an error and sends nothing.
  press("wifi-submit")
  expect(shownText("wifi-error")).toBe("Check the network and password.")
  type("network-password", " sunflowers ")
  press("wifi-submit")
  // The second press adds nothing to asked, and the spaces around the password are kept.
  press("wifi-submit")
  expect(asked).toEqual([{ type: "submitWifi", networkId: "barn", password: " sunflowers " }])

  await show({ phase: "wifi", data: { networks } })
  type("network-password", "sunflowers")
  type("network-choice", "open")
  // Setting value from a script fires no event, so the change is sent by hand. It empties the
  // password typed for the other network.
  part(shell(), "network-choice").dispatchEvent(new Event("change"))
  expect(part<HTMLInputElement>(shell(), "network-password").value).toBe("")
  press("wifi-submit")
  expect(asked.at(-1)).toEqual({ type: "submitWifi", networkId: "open", password: "" })
})

it("asks for name and area, each with its own errors", async () => {
  const confirmed = { serverConfirmed: true }
  await show({ phase: "name", confirmed })
  type("device-name", "x".repeat(33))
  press("next-form")
  expect(shownText("final-error")).toBe("Enter a name of 1 to 32 characters.")
  // Goes out as "Tent", unlike a password, which keeps its spaces.
  type("device-name", " Tent ")
  press("next-form")
  await show({ phase: "area", confirmed })
  press("next-form")
  expect(shownText("final-error")).toBe("Choose an available option.")
  const formError = { form: "area", message: "That area is gone" } as const
  await show({ phase: "area", confirmed, data: { allowSkipArea: true }, formError })
  expect(shownText("final-error")).toBe("That area is gone")
  press("skip-form")
  expect(asked).toEqual([
    { type: "submitName", name: "Tent" },
    { type: "submitArea", areaId: null },
  ])
})

it("offers retry and cancel only while they do something", async () => {
  press("device")
  const interruption = { kind: "failure", phase: "local", message: "Lost", canRetry: true } as const
  await show({ interruption, canCancel: true })
  // The failure can be retried, so the device takes no tap and this press must add nothing.
  press("device")
  press("retry-action")
  press("cancel-action")
  await show({ phase: "added", confirmed: { added: true } })
  // canCancel is no longer given, so this press adds nothing either.
  press("cancel-action")
  press("view-devices")
  expect(asked.map((intent) => intent.type)).toEqual([
    "selectDevice",
    "retry",
    "cancel",
    "openDevices",
  ])
})

it("draws the links between separate pictures in the classic presentation", async () => {
  // The presentation is chosen at mounting, so the classic one needs a new mount. The same
  // container will do, because destroy has emptied its shadow root.
  scene.destroy()
  scene = mountTargetLink(container, sceneInput({ scene: "classic" }), () => {})
  await show({ scene: "classic", phase: "wifi", confirmed: { paired: true } })
  await show({ scene: "classic", phase: "server", confirmed: { paired: true } })
  const local = shell().querySelector<SVGPathElement>("#local-color")
  expect(local?.getAttribute("d")).toMatch(/^M[\d. ]+C/)
  expect(local?.style.opacity).toBe("1")
  expect(Number(part(shell(), "server").style.opacity)).toBeCloseTo(1)
})
