import type { Plugins } from "./phonePlugins"

const CONTROLLER = "/__controller/api"

/** How the fake phone reaches a new controller: the local service plays it. */
export function provisioningPlugins(): Plugins {
  return {
    WifiBind: {
      async connectToWifi({ ssid }: { ssid: string }) {
        const answer = await fetch(`${CONTROLLER}/health`)
        const { mac } = answer.ok ? await answer.json() : { mac: "" }
        const inRange = mac && ssid.endsWith(mac.replaceAll(":", "").slice(-6))
        return inRange
          ? { connected: true, networkBound: true }
          : { connected: false, networkBound: false, error: `${ssid} is not in range` }
      },
      disconnect: () => undefined,
    },
  }
}
