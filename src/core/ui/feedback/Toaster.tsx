import { Toaster as Sonner } from "sonner"
import { useIsDarkMode } from "../useIsDarkMode"

export function Toaster() {
  return (
    // A press on a notice isn't one beside the open dialog, which would close it.
    <div onPointerDown={(event) => event.stopPropagation()}>
      <Sonner
        theme={useIsDarkMode() ? "dark" : "light"}
        position="top-center"
        className="z-toast"
        offset={{ top: "max(1rem, env(safe-area-inset-top))" }}
        // Below the top bar, whose menu button a notice would cover.
        mobileOffset={{ top: "calc(4rem + env(safe-area-inset-top))" }}
        toastOptions={{
          classNames: {
            // A notice lies over the tabs of a phone, and a finger meant for them would hold it there.
            toast:
              "!rounded-lg !border-border !bg-popover !text-popover-foreground !font-sans pointer-coarse:!pointer-events-none pointer-coarse:[&_:is(a,button)]:!pointer-events-auto",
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
