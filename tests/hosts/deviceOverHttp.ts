import type { DeviceCall } from "./device"

export type CallDevice = (
  part: DeviceCall["part"],
  method: string,
  ...args: unknown[]
) => Promise<unknown>

export const callDeviceOf =
  (host: "phone" | "desktop"): CallDevice =>
  async (part, method, ...args) => {
    const answer = await fetch(`/__host/${host}/call`, {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify({ part, method, args }),
    })
    if (!answer.ok) throw new Error(await answer.text())
    return answer.json()
  }
