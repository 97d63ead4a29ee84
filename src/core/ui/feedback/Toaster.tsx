import { useEffect } from "react"
import { Toaster as Sonner } from "sonner"
import { useTranslation } from "@/i18n"
import { useIsDarkMode } from "../useIsDarkMode"
import { onlyTapNotices } from "./onlyTapNotices"

// A notice hides what lies below it, so a finger must not go through: that may be a switch. A tap
// anywhere on it takes it away instead.
const TAP_TO_CLOSE =
  "!hidden pointer-coarse:!flex !static order-last !ml-auto shrink-0 !transform-none !border-0 !bg-transparent !text-muted-foreground after:absolute after:inset-0"

// The bar with the app's main tabs stays free.
const ABOVE_BOTTOM_BAR = "calc(5rem + env(safe-area-inset-bottom))"

export function Toaster() {
  const { t } = useTranslation()
  useEffect(onlyTapNotices, [])
  return (
    // A press on a notice isn't one beside the open dialog, which would close it.
    <div onPointerDown={(event) => event.stopPropagation()}>
      <Sonner
        theme={useIsDarkMode() ? "dark" : "light"}
        position="top-center"
        className="z-toast"
        offset={{ top: "max(1rem, env(safe-area-inset-top))", bottom: ABOVE_BOTTOM_BAR }}
        // Below the top bar, whose menu button a notice would cover.
        mobileOffset={{
          top: "calc(4rem + env(safe-area-inset-top))",
          bottom: ABOVE_BOTTOM_BAR,
        }}
        containerAriaLabel={t("nav.notifications")}
        closeButton
        toastOptions={{
          closeButtonAriaLabel: t("common.close", "Close"),
          classNames: {
            toast:
              "!rounded-lg !border-border !bg-popover !text-[0.8125rem] !text-popover-foreground !font-sans",
            closeButton: TAP_TO_CLOSE,
            actionButton: "relative z-10 !h-6 !text-[0.75rem]",
            description: "!text-muted-foreground",
            success: "[&_[data-icon]]:text-leaf",
            warning: "[&_[data-icon]]:text-warn",
            error: "[&_[data-icon]]:text-danger",
          },
        }}
      />
    </div>
  )
}
