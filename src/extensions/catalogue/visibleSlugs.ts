import { type FeatureFlags, features } from "@/core/config"
import { isLocalSqliteAvailable } from "@/core/sqlite"

/** What this build shows at all, whatever the service lists. */
export function visibleExtensionSlugs(
  flags: Pick<FeatureFlags, "ombricrop"> = features,
): Set<string> {
  return new Set(flags.ombricrop && isLocalSqliteAvailable() ? ["ombricrop"] : [])
}
