type Table = Record<string, unknown>

/** One table from a language's files, each under its file's name. */
export function byNamespace(files: Record<string, unknown>): Table {
  return Object.fromEntries(
    Object.entries(files).map(([path, texts]) => [path.slice("./".length, -".json".length), texts]),
  )
}
