import { type ReactNode, useState } from "react"
import { cn, Popover, PopoverContent, PopoverTrigger } from "@/core/ui"

const toolLook =
  "touch-target inline-flex size-7 shrink-0 items-center justify-center rounded-md border border-input text-muted-foreground transition-colors hover:bg-accent hover:text-accent-foreground data-[state=open]:bg-accent data-[state=open]:text-accent-foreground [&_svg]:size-4"

interface TimelineToolProps {
  icon: ReactNode
  label: string
  testId: string
  open?: boolean
  onOpenChange?: (open: boolean) => void
  children: ReactNode
}

/** A small button of the top bar, with a panel of its own. */
export function TimelineTool(props: TimelineToolProps) {
  const { icon, label, testId, children, ...popover } = props
  return (
    <Popover {...popover}>
      <PopoverTrigger aria-label={label} title={label} data-testid={testId} className={toolLook}>
        {icon}
      </PopoverTrigger>
      <PopoverContent align="start" aria-label={label} className="w-auto min-w-40 p-1.5">
        {children}
      </PopoverContent>
    </Popover>
  )
}

export const ToolHeader = ({ children }: { children: ReactNode }) => (
  <p className="px-2.5 pt-1.5 pb-1 text-label text-muted-foreground uppercase">{children}</p>
)

interface TimelineIconMenuProps<Value extends string | number>
  extends Omit<TimelineToolProps, "children" | "open" | "onOpenChange"> {
  header: string
  options: readonly { value: Value; label: string }[]
  value: Value
  onChange: (value: Value) => void
  /** Before the option's value in its test id. */
  optionTestId?: string
}

export function TimelineIconMenu<Value extends string | number>(
  props: TimelineIconMenuProps<Value>,
) {
  const { header, options, value, onChange, ...tool } = props
  const { optionTestId = `${tool.testId}-option-`, ...button } = tool
  const [open, setOpen] = useState(false)
  return (
    <TimelineTool {...button} open={open} onOpenChange={setOpen}>
      <ToolHeader>{header}</ToolHeader>
      {options.map((option) => {
        const isActive = option.value === value
        return (
          <button
            key={option.value}
            type="button"
            aria-pressed={isActive}
            data-active={isActive}
            data-testid={`${optionTestId}${option.value}`}
            onClick={() => {
              onChange(option.value)
              setOpen(false)
            }}
            className={cn(
              "flex min-h-9 w-full items-center rounded-md px-2.5 text-left text-sm first-letter:uppercase hover:bg-muted pointer-coarse:min-h-11",
              isActive && "bg-accent font-medium text-accent-foreground",
            )}
          >
            {option.label}
          </button>
        )
      })}
    </TimelineTool>
  )
}
