import { GENERAL_FIELD_SPECS } from "@/controller/fields"

type Key = keyof typeof GENERAL_FIELD_SPECS

const boundsOf = (key: Key) => {
  const spec = GENERAL_FIELD_SPECS[key]
  return spec.type === "number" ? spec : { min: 0, max: 0 }
}

export function rangeLabel(key: Key): string {
  const { min, max } = boundsOf(key)
  return `${min}–${max}`
}

export function calibrationRangeLabel(key: Key): string {
  const { min, max } = boundsOf(key)
  return min === -max ? `±${max}` : rangeLabel(key)
}
