interface FieldRule<Value> {
  safeParse(value: unknown): { success: boolean; data?: Value }
}

/** The values that their own rules accept; the others are left out, so their fields show empty. */
export function pickValidFields<Rules extends Readonly<Record<string, FieldRule<unknown>>>>(
  payload: Readonly<Record<string, unknown>>,
  rules: Rules,
): {
  [Key in keyof Rules]?: Rules[Key] extends FieldRule<infer Value> ? NonNullable<Value> : never
} {
  const valid: Record<string, unknown> = {}
  for (const [key, rule] of Object.entries(rules)) {
    if (!Object.hasOwn(payload, key)) continue
    const parsed = rule.safeParse(payload[key])
    if (parsed.success && parsed.data !== undefined) valid[key] = parsed.data
  }
  return valid as ReturnType<typeof pickValidFields<Rules>>
}
