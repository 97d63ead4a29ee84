import { Spinner } from "@/core/ui"

/** Says what is going on. Numbers in it keep their place while they change. */
export function Waiting({ text }: { text: string }) {
  return (
    <p role="status" className="tabular flex items-center gap-3">
      <Spinner />
      <span className="min-w-0">{text}</span>
    </p>
  )
}
