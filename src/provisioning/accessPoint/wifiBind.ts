import { registerPlugin } from "@capacitor/core"
import { logger } from "@/core/log"

interface BindAnswer {
  connected: boolean
  networkBound: boolean
  error?: string
}

interface WifiBindPlugin {
  connectToWifi(network: { ssid: string }): Promise<BindAnswer>
  disconnect(): Promise<void>
}

const unavailable = (operation: string) =>
  logger.warn(`[WifiBind] Web fallback: ${operation} no disponible en web`)

/** Joins the phone to a network, and takes only this app's traffic there. */
export const WifiBind = registerPlugin<WifiBindPlugin>("WifiBind", {
  web: {
    async connectToWifi(): Promise<BindAnswer> {
      unavailable("connectToWifi")
      return { connected: true, networkBound: false }
    },
    async disconnect() {
      unavailable("disconnect")
    },
  },
})
