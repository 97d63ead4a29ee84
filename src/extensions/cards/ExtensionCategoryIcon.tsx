/*
 * Shows a tinted icon for an extension's category, with a neutral one for categories that have no
 * entry.
 */
import { Blocks, Box, ChartLine, type LucideIcon, Sprout, Workflow } from "lucide-react"
import { cn } from "@/core/ui"

/**
 * The keys must be in lower case, because the category is lowered before the lookup: "Plants"
 * finds "plants".
 */
const KNOWN = new Map<string, { Icon: LucideIcon; tint: string }>([
  ["automation", { Icon: Workflow, tint: "bg-blue-500/15 text-blue-700 dark:text-blue-300" }],
  ["plants", { Icon: Sprout, tint: "bg-emerald-500/15 text-emerald-700 dark:text-emerald-300" }],
  ["3d", { Icon: Box, tint: "bg-purple-500/15 text-purple-700 dark:text-purple-300" }],
  [
    "visualization",
    { Icon: ChartLine, tint: "bg-amber-500/15 text-amber-700 dark:text-amber-300" },
  ],
])
/**
 * Also covers an empty category, which matches no key.
 */
const OTHER = { Icon: Blocks, tint: "bg-muted text-muted-foreground" }

export function ExtensionCategoryIcon({ category }: { category: string }) {
  const { Icon, tint } = KNOWN.get(category.toLowerCase()) ?? OTHER
  return (
    <span className={cn("flex size-9 shrink-0 items-center justify-center rounded-md", tint)}>
      <Icon aria-hidden="true" className="size-5" />
    </span>
  )
}
