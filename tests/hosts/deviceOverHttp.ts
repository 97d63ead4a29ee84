import type { DeviceCall } from "./device"

export async function callDevice(
  part: DeviceCall["part"],
  method: string,
  ...args: unknown[]
): Promise<unknown> {
  const answer = await fetch("/__host/call", {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: JSON.stringify({ part, method, args }),
  })
  if (!answer.ok) throw new Error(await answer.text())
  return answer.json()
}

export type CallDevice = typeof callDevice
