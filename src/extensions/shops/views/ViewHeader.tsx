import { Plus } from "lucide-react"
import type { ReactNode } from "react"

type ViewHeaderProps = { name: string; title: string; count: ReactNode; addable?: boolean }

export function ViewHeader({ name, title, count, addable }: ViewHeaderProps) {
  return (
    <header className="flex items-center gap-3">
      <h2 data-testid={`${name}-title`} className="font-semibold">
        {title}
      </h2>
      <span
        data-testid={`${name}-count`}
        className="tabular rounded-full bg-secondary px-2.5 py-0.5 text-xs text-secondary-foreground"
      >
        {count}
      </span>
      {addable && <AddGlyph testId={`${name}-add`} />}
    </header>
  )
}

/** Marks a list that will take new things; the preview of the marketplace can't add any yet. */
export function AddGlyph({ testId }: { testId: string }) {
  return (
    <Plus
      aria-hidden="true"
      data-testid={testId}
      className="ml-auto size-4 text-muted-foreground opacity-50"
    />
  )
}
