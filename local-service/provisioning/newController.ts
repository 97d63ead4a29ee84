import { randomInt, randomUUID } from "node:crypto"
import { addController, controllersOf } from "../devices/controllers"
import { remembered, type World } from "../memory"
import type { User } from "../people"

/** A controller fresh from its box, until somebody owns it. */
export interface NewController {
  mac: string
  /** On its label and in its QR code. */
  unitId: string
  /** It opens its own network while it has no other. */
  accessPointOpen: boolean
  /** The phone has joined that network since it was opened. */
  phoneJoined: boolean
  /** Its latest attempt to join a home network failed. */
  networkRefused: boolean
  registered: boolean
  pairing: { code: string; sessionId: string; since: number } | null
  /** From the home network's password to the first sign of life at the service. */
  registerMs: number
  codeLifetimeMs: number
}

export const NETWORKS = [
  { ssid: "Greenhouse", rssi: -48 },
  { ssid: "Barn 2.4G", rssi: -67 },
  { ssid: "Neighbours", rssi: -84 },
]

function unpacked(n: number): NewController {
  const tail = (0xf0a0 + n).toString(16).toUpperCase()
  return {
    mac: `7C:9E:BD:10:${tail.slice(0, 2)}:${tail.slice(2)}`,
    unitId: `VK7${tail}`,
    accessPointOpen: true,
    phoneJoined: false,
    networkRefused: false,
    registered: false,
    pairing: null,
    registerMs: 8000,
    codeLifetimeMs: 15 * 60_000,
  }
}

const shelfOf = remembered(() => ({ taken: 1, next: unpacked(1), claimedCodes: new Set<string>() }))

export const newControllerOf = (world: World) => shelfOf(world).next

export const isClaimedCode = (world: World, code = "") => shelfOf(world).claimedCodes.has(code)

const serialOf = (mac: string) => `CAL-${mac.replaceAll(":", "")}`

export const ownedControllerOf = (world: World, mac: string) =>
  controllersOf(world).find(({ device_id }) => device_id === serialOf(mac))

export function startPairing(controller: NewController) {
  controller.pairing = {
    code: String(randomInt(100_000, 1_000_000)),
    sessionId: randomUUID(),
    since: Date.now(),
  }
  return controller.pairing.code
}

/** Every router here takes any password that a router could have, unless it begins with "wrong". */
const isRightPassword = (password: string) => /^(?!wrong).{8,63}$/.test(password)

export function joinHomeNetwork(controller: NewController, ssid: string, password: string) {
  controller.accessPointOpen = false
  controller.phoneJoined = false
  controller.networkRefused = false
  setTimeout(() => {
    const known = NETWORKS.some((network) => network.ssid === ssid)
    if (known && isRightPassword(password)) {
      controller.registered = true
    } else {
      controller.networkRefused = true
      controller.accessPointOpen = true
    }
  }, controller.registerMs).unref()
}

/** It reports like the others from now on, and the next one is taken from its box. */
export function takeOwnership(world: World, controller: NewController, owner: User) {
  const shelf = shelfOf(world)
  if (controller.pairing) shelf.claimedCodes.add(controller.pairing.code)
  shelf.taken += 1
  shelf.next = unpacked(shelf.taken)
  return addController(world, {
    id: randomUUID(),
    device_id: serialOf(controller.mac),
    tenant_id: owner.tenant_id,
    name: "New controller",
    dashboard_id: null,
    rssi: -58,
    measuresCo2: true,
    settings: {},
  })
}
