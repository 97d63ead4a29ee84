import { Check, ChevronDown } from "lucide-react"
import { Select as Primitive } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"
import { endTap } from "./endTap"
import { fieldLook } from "./Input"

/** Stands for "nothing chosen": an option can't carry an empty value. */
export const SELECT_NONE_VALUE = "__none__"

export const Select = Primitive.Root
export const SelectValue = Primitive.Value

export function SelectTrigger({
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.Trigger>) {
  return (
    <Primitive.Trigger
      className={cn(
        fieldLook,
        "flex h-8 items-center justify-between gap-2 text-left pointer-coarse:min-h-11",
        "data-placeholder:text-muted-foreground [&>span]:truncate",
        className,
      )}
      {...rest}
    >
      {children}
      <Primitive.Icon asChild>
        <ChevronDown className="size-4 shrink-0 text-muted-foreground" />
      </Primitive.Icon>
    </Primitive.Trigger>
  )
}

export function SelectContent({
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.Content>) {
  return (
    <Primitive.Portal>
      <Primitive.Content
        position="popper"
        sideOffset={4}
        onPointerDownOutside={endTap}
        className={cn(
          "z-dialog max-h-(--radix-select-content-available-height) overflow-hidden rounded-lg border",
          "min-w-(--radix-select-trigger-width) bg-popover text-popover-foreground shadow-md",
          "origin-(--radix-select-content-transform-origin) pop-motion",
          className,
        )}
        {...rest}
      >
        <Primitive.Viewport className="max-h-80 p-1">{children}</Primitive.Viewport>
      </Primitive.Content>
    </Primitive.Portal>
  )
}

export function SelectItem({
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.Item>) {
  return (
    <Primitive.Item
      className={cn(
        "relative flex min-h-9 cursor-default items-center rounded-sm py-1.5 pr-8 pl-3 text-sm",
        "outline-none select-none data-highlighted:bg-accent data-highlighted:text-accent-foreground",
        "data-disabled:pointer-events-none data-disabled:opacity-50 pointer-coarse:min-h-11",
        className,
      )}
      {...rest}
    >
      <Primitive.ItemText>{children}</Primitive.ItemText>
      <Primitive.ItemIndicator className="absolute right-2.5">
        <Check className="size-4" />
      </Primitive.ItemIndicator>
    </Primitive.Item>
  )
}
SelectItem.displayName = Primitive.Item.displayName
