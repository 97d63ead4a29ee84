import { ScrollArea as Primitive } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"

export function ScrollArea({
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.Root>) {
  return (
    <Primitive.Root className={cn("relative overflow-hidden", className)} {...rest}>
      {/* Its inner box is a table by default, which one long line makes wider than the frame. */}
      <Primitive.Viewport className="size-full rounded-[inherit] *:block!">
        {children}
      </Primitive.Viewport>
      <ScrollBar />
      <Primitive.Corner />
    </Primitive.Root>
  )
}

function ScrollBar({
  orientation = "vertical",
  className,
  ...rest
}: ComponentProps<typeof Primitive.Scrollbar>) {
  return (
    <Primitive.Scrollbar
      orientation={orientation}
      className={cn(
        "flex touch-none p-px select-none",
        orientation === "vertical" ? "h-full w-2.5" : "h-2.5 flex-col",
        className,
      )}
      {...rest}
    >
      <Primitive.Thumb className="relative flex-1 rounded-full bg-border" />
    </Primitive.Scrollbar>
  )
}
