export function errorText(error: unknown): string {
  if (error instanceof Error) return error.message
  return typeof error === "string" ? error : "unknown_error"
}
