import type { ReactNode } from "react"
import { Card } from "./Card"

export function OptionCard({ title, children }: { title: string; children: ReactNode }) {
  return (
    <section className="flex flex-col gap-2">
      <h2 className="px-1 text-label text-muted-foreground">{title}</h2>
      <Card className="divide-y">{children}</Card>
    </section>
  )
}
