import { publicFile } from "@/core/config"
import { cn } from "../cn"
import { useIsDarkMode } from "../useIsDarkMode"

/** The mark with the name beside it; each theme has a picture of its own. */
export function BrandLogo({ className }: { className?: string }) {
  return (
    <img
      src={publicFile(useIsDarkMode() ? "/caldrimo_logo_dark.png" : "/caldrimo_logo.png")}
      alt="Caldrimo"
      draggable={false}
      className={cn("select-none", className)}
    />
  )
}

export function BrandIcon({ size, className }: { size: number; className?: string }) {
  return (
    <img
      src={publicFile("/caldrimo_icon.png")}
      alt=""
      width={size}
      height={size}
      draggable={false}
      className={cn("select-none", className)}
    />
  )
}
