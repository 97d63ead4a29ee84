import { Toaster as Sonner } from "sonner"
import { useIsDarkMode } from "../useIsDarkMode"

export function Toaster() {
  return (
    <Sonner
      theme={useIsDarkMode() ? "dark" : "light"}
      position="top-center"
      className="z-toast"
      offset={{ top: "max(1rem, env(safe-area-inset-top))" }}
      // Below the top bar, whose menu button a notice would cover.
      mobileOffset={{ top: "calc(4rem + env(safe-area-inset-top))" }}
      toastOptions={{
        classNames: {
          toast: "!rounded-lg !border-border !bg-popover !text-popover-foreground !font-sans",
          description: "!text-muted-foreground",
          success: "[&_[data-icon]]:text-leaf",
          warning: "[&_[data-icon]]:text-warn",
          error: "[&_[data-icon]]:text-danger",
        },
      }}
    />
  )
}
