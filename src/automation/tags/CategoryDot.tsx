export function CategoryDot({ color }: { color: string | undefined }) {
  if (!color) return null
  return (
    <span
      aria-hidden="true"
      className="size-2.5 shrink-0 rounded-full"
      style={{ backgroundColor: color }}
    />
  )
}
