import type { CSSProperties, ReactNode } from "react"

interface FieldMatrixProps {
  /** How many fields each row has. */
  columns: number
  /** Names of the columns, where the fields don't show their own. */
  heads?: readonly string[]
  children: ReactNode
}

/** Rows of fields, each begun by its `RowName`: where both don't fit side by side, it stands above. */
export function FieldMatrix({ columns, heads, children }: FieldMatrixProps) {
  return (
    <div className="@container">
      <div
        className="grid grid-cols-[repeat(var(--columns),minmax(0,1fr))] items-end gap-x-[6px] gap-y-4 @2xs:grid-cols-[minmax(4rem,auto)_repeat(var(--columns),minmax(0,1fr))]"
        style={{ "--columns": columns } as CSSProperties}
      >
        {heads && <span className="hidden @2xs:block" />}
        {heads?.map((head) => (
          <span
            key={head}
            // Large text grows only as far as the longest head has room above its column.
            className="text-center text-[min(0.75rem,calc(15cqi/var(--columns)))] leading-tight font-semibold text-muted-foreground"
          >
            {head}
          </span>
        ))}
        {children}
      </div>
    </div>
  )
}

export function RowName({ children }: { children: ReactNode }) {
  return (
    <div className="col-span-full -mb-3 flex items-center gap-x-2 text-sm font-medium @2xs:col-span-1 @2xs:mb-0 @2xs:min-h-11 @2xs:flex-col @2xs:items-start @2xs:justify-center">
      {children}
    </div>
  )
}

// At least as wide as a field's name needs, and never more in a row than were asked for.
const columnLooks = {
  2: "grid-cols-[repeat(auto-fit,minmax(max(6rem,34%),1fr))] gap-3",
  3: "grid-cols-[repeat(auto-fit,minmax(max(4.5rem,26%),1fr))] gap-2",
}

/** Up to so many fields side by side; with large text, fewer. */
export function FieldColumns(props: { most: keyof typeof columnLooks; children: ReactNode }) {
  return <div className={`grid ${columnLooks[props.most]}`}>{props.children}</div>
}
