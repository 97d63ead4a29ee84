/**
 * Decides which slugs and entry points may go into a module's address, and derives its folder and
 * global name from the slug.
 */
const MODULE_SLUG_PATTERN = /^[a-z0-9-]{1,128}$/
const ENTRY_POINT_PATTERN = /^(?!\/)[\w./-]{1,256}$/

export const isModuleSlug = (slug: string) => MODULE_SLUG_PATTERN.test(slug)

/**
 * The pattern allows dots, so `a/../b.js` would match it; the last test rejects it.
 */
export const isSafeEntryPoint = (path: unknown): path is string =>
  typeof path === "string" && ENTRY_POINT_PATTERN.test(path) && !path.includes("..")

export const moduleFolder = (slug: string) => `/ombrix-modules/${slug}/`

/** Where a module's script puts what it offers. */
export const moduleGlobalName = (slug: string) => `OmbrixModule_${slug}`
