import type { DeviceCall } from "./device"

declare global {
  interface Window {
    /** Settled by the development server's page, where several tabs could open one host. */
    hostIsMine?: Promise<void>
  }
}

export type CallDevice = (
  part: DeviceCall["part"],
  method: string,
  ...args: unknown[]
) => Promise<unknown>

export const callDeviceOf =
  (host: "phone" | "desktop"): CallDevice =>
  async (part, method, ...args) => {
    await window.hostIsMine
    const answer = await fetch(`/__host/${host}/call`, {
      method: "POST",
      headers: { "Content-Type": "application/json" },
      body: JSON.stringify({ part, method, args }),
    })
    if (!answer.ok) throw new Error(await answer.text())
    return answer.json()
  }
