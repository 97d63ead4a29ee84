const ROOM_PARAM = "room"
const UUID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/i

export const ROOM_PARAM_EVENT = "rooms:room-param-change"

const roomIdOrNull = (value: string | null) => (value && UUID.test(value) ? value : null)

export function readRoomParam(): string | null {
  if (typeof window === "undefined") return null
  return roomIdOrNull(new URLSearchParams(window.location.search).get(ROOM_PARAM))
}

export function setRoomParam(roomId: string | null): void {
  if (typeof window === "undefined") return
  const room = roomIdOrNull(roomId)
  const address = new URL(window.location.href)
  if (room) address.searchParams.set(ROOM_PARAM, room)
  else address.searchParams.delete(ROOM_PARAM)
  replaceAddress(address)
  announce(room)
}

export function clearRoomParam(): void {
  if (typeof window === "undefined") return
  const address = new URL(window.location.href)
  if (address.searchParams.has(ROOM_PARAM)) {
    address.searchParams.delete(ROOM_PARAM)
    replaceAddress(address)
  }
  announce(null)
}

// The router keeps its own record in the history state and loses its place without it.
function replaceAddress(address: URL) {
  window.history.replaceState(window.history.state, "", address)
}

function announce(roomId: string | null) {
  window.dispatchEvent(new CustomEvent(ROOM_PARAM_EVENT, { detail: { roomId } }))
}
