import type { ComponentProps } from "react"
import { cn } from "@/core/ui"

/** On a narrow screen the name stands under the picture, as in the app's own navigation. */
export const STACKED =
  "max-lg:flex-col max-lg:gap-0.5 max-lg:px-0.5 max-lg:text-[10px] max-lg:leading-[12px]"

/**
 * A square key of the editor's bars: lower than other buttons, since the bars stand in its rows. On a
 * narrow screen it doesn't grow with the text: keys beside the screen would be found by nobody.
 */
export function ToolbarButton({ className, ...rest }: ComponentProps<"button">) {
  return (
    <button
      type="button"
      className={cn(
        "relative inline-flex h-8 min-w-8 shrink-0 items-center justify-center gap-1.5 rounded-md px-1.5",
        // Pressed in the bar's whole height, and never in a neighbour's place.
        "after:absolute after:inset-x-0 after:-inset-y-1.5",
        "text-sm font-medium whitespace-nowrap transition-colors duration-150 select-none",
        "hover:bg-accent hover:text-accent-foreground active:translate-y-px",
        "disabled:pointer-events-none disabled:opacity-35 max-lg:h-[48px] max-lg:min-w-[44px] max-lg:text-[14px]",
        "[&_svg]:size-4.5 [&_svg]:shrink-0 max-lg:[&_svg]:size-[18px]",
        className,
      )}
      {...rest}
    />
  )
}
