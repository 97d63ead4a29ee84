import { DropdownMenu } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"
import { endTap } from "../controls/endTap"

export const Menu = DropdownMenu.Root
export const MenuTrigger = DropdownMenu.Trigger

export function MenuContent({
  align = "end",
  sideOffset = 4,
  className,
  ...rest
}: ComponentProps<typeof DropdownMenu.Content>) {
  return (
    <DropdownMenu.Portal>
      <DropdownMenu.Content
        align={align}
        sideOffset={sideOffset}
        collisionPadding={8}
        onPointerDownOutside={endTap}
        className={cn(
          "z-dialog min-w-44 rounded-lg border bg-popover p-1 text-popover-foreground shadow-md outline-none",
          "origin-(--radix-dropdown-menu-content-transform-origin) pop-motion",
          className,
        )}
        {...rest}
      />
    </DropdownMenu.Portal>
  )
}

type MenuItemProps = ComponentProps<typeof DropdownMenu.Item> & { destructive?: boolean }

export function MenuItem({ destructive = false, className, ...rest }: MenuItemProps) {
  return (
    <DropdownMenu.Item
      className={cn(
        "flex min-h-9 cursor-default items-center gap-2.5 rounded-sm px-3 text-sm outline-none select-none",
        "data-highlighted:bg-accent data-highlighted:text-accent-foreground pointer-coarse:min-h-11",
        "data-disabled:pointer-events-none data-disabled:opacity-50 [&_svg]:size-4 [&_svg]:shrink-0",
        destructive &&
          "text-destructive data-highlighted:bg-destructive/10 data-highlighted:text-destructive",
        className,
      )}
      {...rest}
    />
  )
}
