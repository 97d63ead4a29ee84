export function formatFileSize(bytes: number, language: string): string {
  if (bytes < 5e5) return "<1 MB"
  const [unit, size, maximumFractionDigits] =
    bytes >= 1e9 ? ["GB", bytes / 1e9, 1] : ["MB", bytes / 1e6, 0]
  return `${new Intl.NumberFormat(language, { maximumFractionDigits }).format(size)} ${unit}`
}
