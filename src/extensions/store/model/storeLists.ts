import { EXTENSION_STATUS_ORDER, type ExtensionRecord } from "@/extensions/catalogue"

export interface Category {
  category: string
  extensions: ExtensionRecord[]
}

/** The largest category first; inside one, what the tenant uses. */
export function categoriesOf(extensions: readonly ExtensionRecord[]): Category[] {
  const groups = new Map<string, ExtensionRecord[]>()
  for (const extension of extensions) {
    const group = groups.get(extension.category)
    if (group) group.push(extension)
    else groups.set(extension.category, [extension])
  }
  const rank = ({ tenant_status }: ExtensionRecord) => EXTENSION_STATUS_ORDER[tenant_status]
  return [...groups]
    .map(([category, members]) => ({
      category,
      extensions: members.sort((a, b) => rank(a) - rank(b)),
    }))
    .sort((a, b) => b.extensions.length - a.extensions.length)
}

export const isSearching = (query: string) => query.length >= 2

export function searchExtensions(
  extensions: readonly ExtensionRecord[],
  query: string,
): ExtensionRecord[] {
  if (!isSearching(query)) return []
  const wanted = query.toLowerCase()
  return extensions.filter(({ name, description }) =>
    [name, description].some((text) => text?.toLowerCase().includes(wanted)),
  )
}

export const capitalizeFirst = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)
