/*
 * Builds the addresses of the scene's pictures, all under /target-link/. studioArt("router",
 * "dark"), for example, asks publicFile for /target-link/studio/router-dark.webp.
 */
import { publicFile } from "@/core/config"

const art = (file: string) => publicFile(`/target-link/${file}`)

/** The card that lies in the controller's box. */
export const ENTRY_IMAGE_URL = art("qr.png")

/**
 * The keys are the data-asset values that bindArtImages looks up.
 */
export const CLASSIC_ART: Record<string, string> = {
  phone: art("smartphone.png"),
  velkor: art("co2.png"),
  router: art("router.png"),
  server: art("server.png"),
  shield: art("shield_and_lock.png"),
}

export const studioArt = (picture: string, look: "light" | "dark") =>
  art(`studio/${picture}-${look}.webp`)
