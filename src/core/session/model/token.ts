export function normalizeAuthToken(value: string | null | undefined): string | null {
  const text = value?.trim()
  if (!text) return null
  return /^bearer /i.test(text) ? text.slice(7).trim() : text
}

export function isLikelyJwt(value: string): boolean {
  const text = value.trim()
  return text.length >= 20 && !/\s/.test(text) && text.split(".").length === 3
}
