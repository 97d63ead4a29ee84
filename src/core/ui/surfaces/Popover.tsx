import { Popover as Primitive } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"

/** A press beside it only closes it: what lies there may switch a lamp. */
export function Popover(props: ComponentProps<typeof Primitive.Root>) {
  return <Primitive.Root modal {...props} />
}
export const PopoverTrigger = Primitive.Trigger

export function PopoverContent({
  align = "center",
  sideOffset = 4,
  className,
  ...rest
}: ComponentProps<typeof Primitive.Content>) {
  return (
    <Primitive.Portal>
      <Primitive.Content
        align={align}
        sideOffset={sideOffset}
        collisionPadding={8}
        className={cn(
          "z-dialog w-72 rounded-lg border bg-popover p-4 text-popover-foreground shadow-md outline-none",
          "origin-(--radix-popover-content-transform-origin) pop-motion",
          className,
        )}
        {...rest}
      />
    </Primitive.Portal>
  )
}
