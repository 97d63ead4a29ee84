import { type ReactNode, useEffect, useRef } from "react"

interface StepProps {
  role?: "status" | "alert"
  children: ReactNode
}

/** One step of a copy. The button that led here is gone: keyboard and screen reader go on from it. */
export function Step({ role, children }: StepProps) {
  const block = useRef<HTMLDivElement>(null)
  useEffect(() => block.current?.focus(), [])
  return (
    <div ref={block} role={role} tabIndex={-1} className="space-y-4 p-4 text-sm outline-none">
      {children}
    </div>
  )
}

export function StepTitle({ children }: { children: ReactNode }) {
  return <h3 className="text-base font-semibold text-balance">{children}</h3>
}

export function StepButtons({ children }: { children: ReactNode }) {
  return <div className="flex flex-wrap gap-2 pt-1">{children}</div>
}
