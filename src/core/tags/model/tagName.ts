export function normalizeTagName(name: string): string {
  return name
    .normalize("NFD")
    .replace(/[\u0300-\u036f]/g, "")
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, "_")
    .replace(/^_|_$/g, "")
}

export function tagSlug(categoryId: string, name: string): string {
  return `${categoryId}:${normalizeTagName(name)}`
}
