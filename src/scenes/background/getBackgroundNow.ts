import { BUILD_CONFIG } from "@/core/config"
import { backgroundNow } from "./model/context"

export function getBackgroundNow(): Date {
  if (typeof window === "undefined") return new Date()
  return backgroundNow(new Date(), window.location.search, BUILD_CONFIG.BG_FORCE)
}
