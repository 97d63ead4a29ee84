import { Tabs as Primitive } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"

export const Tabs = Primitive.Root
export const TabsContent = Primitive.Content

/** Where they don't fit, the chosen tab stays in sight, whoever chose it: a finger, a link or "Back". */
function followChosen(list: HTMLElement | null) {
  if (!list) return
  const show = () => {
    const chosen = list.querySelector("[data-state=active]")?.getBoundingClientRect()
    if (!chosen) return
    const { left, right } = list.getBoundingClientRect()
    list.scrollLeft += Math.min(0, chosen.left - left) + Math.max(0, chosen.right - right)
  }
  show()
  const changes = new MutationObserver(show)
  changes.observe(list, { subtree: true, attributeFilter: ["data-state"] })
  return () => changes.disconnect()
}

export function TabsList({ className, ...rest }: ComponentProps<typeof Primitive.List>) {
  return (
    <Primitive.List
      ref={followChosen}
      className={cn(
        "flex max-w-full gap-1 overflow-x-auto rounded-lg bg-muted p-1 scrollbar-none",
        className,
      )}
      {...rest}
    />
  )
}

export function TabsTrigger({ className, ...rest }: ComponentProps<typeof Primitive.Trigger>) {
  return (
    <Primitive.Trigger
      className={cn(
        "inline-flex min-h-9 flex-1 items-center justify-center gap-2 rounded-md px-3 text-sm font-medium",
        "whitespace-nowrap text-muted-foreground transition-colors duration-150 ease-calm",
        "hover:text-foreground focus-visible:-outline-offset-2 pointer-coarse:min-h-11",
        "data-[state=active]:bg-card dark:data-[state=active]:bg-input/60 data-[state=active]:text-foreground data-[state=active]:shadow-xs",
        "disabled:pointer-events-none disabled:opacity-50 [&_svg]:size-4",
        className,
      )}
      {...rest}
    />
  )
}
