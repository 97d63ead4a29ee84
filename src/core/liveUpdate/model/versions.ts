function piecesOf(version: string): number[] {
  const pieces = version.split(".")
  return [0, 1, 2].map((place) => Number(/^\d+/.exec(pieces[place] ?? "")?.[0] ?? 0))
}

/** Compares the first three numbers of two dotted versions: -1 when `a` is older. */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const other = piecesOf(b)
  for (const [place, number] of piecesOf(a).entries()) {
    const difference = number - other[place]!
    if (difference !== 0) return difference < 0 ? -1 : 1
  }
  return 0
}

export function computeHasUpdate(
  latestVersion: string,
  bundleId: string | null,
  appVersion: string | null,
  rollback = false,
): boolean {
  const running = bundleId ?? appVersion
  if (!running) {
    throw new Error("computeHasUpdate: no version available (bundleId null and no fallback)")
  }
  const order = compareVersions(latestVersion, running)
  return order > 0 || (rollback && order < 0)
}
