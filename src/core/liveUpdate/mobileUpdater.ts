import { BUILD_CONFIG } from "@/core/config"
import { logger } from "@/core/log"
import { readManifest, type UpdateManifest } from "./model/manifest"
import { compareVersions, computeHasUpdate } from "./model/versions"
import { useUpdateProgressStore } from "./progressStore"
import { realClient, type UpdateClient } from "./updateClient"

const DEFAULT_SYNC_TIMEOUT_MS = 10_000
const MANIFEST_URL = BUILD_CONFIG.MOBILE_UPDATE_URL

export interface UpdateCheck {
  /** The running live bundle; null when the app runs the one it was built with. */
  currentBundleId: string | null
  latestVersion: string
  url: string
  checksum: string
  releaseDate: string
  hasUpdate: boolean
  minAppVersion: string | null
  requiresNewerApk: boolean
  signature: string | null
}

export async function fetchLatestMeta(
  client: UpdateClient = realClient,
  manifestUrl = MANIFEST_URL,
  timeoutMs = DEFAULT_SYNC_TIMEOUT_MS,
): Promise<UpdateManifest> {
  if (!manifestUrl) throw new Error("the mobile update URL is not configured")
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeoutMs)
  try {
    const answer = await client.fetch(manifestUrl, { signal: abort.signal, cache: "no-store" })
    if (!answer.ok) throw new Error(`HTTP ${answer.status}`)
    return readManifest(await answer.json())
  } finally {
    clearTimeout(timer)
  }
}

export async function checkMobileUpdate(
  client: UpdateClient = realClient,
  manifestUrl = MANIFEST_URL,
): Promise<UpdateCheck> {
  const [latest, { bundleId }, { version }] = await Promise.all([
    fetchLatestMeta(client, manifestUrl),
    client.getCurrentBundle(),
    client.getAppInfo(),
  ])
  const minAppVersion = latest.minAppVersion || null
  return {
    currentBundleId: bundleId,
    latestVersion: latest.version,
    url: latest.url,
    checksum: latest.checksum,
    releaseDate: latest.releaseDate,
    hasUpdate: computeHasUpdate(latest.version, bundleId, version, latest.rollback),
    minAppVersion,
    requiresNewerApk: minAppVersion !== null && compareVersions(version, minAppVersion) < 0,
    signature: latest.signature || null,
  }
}

export async function downloadAndApplyMobileUpdate(
  check: UpdateCheck,
  client: UpdateClient = realClient,
  mayReload = () => true,
): Promise<void> {
  const { latestVersion: bundleId, url, checksum, signature } = check
  if (check.requiresNewerApk) {
    throw new Error(`update blocked: requires newer APK (min ${check.minAppVersion})`)
  }
  try {
    await client.downloadBundle({ bundleId, url, checksum, ...(signature ? { signature } : {}) })
    await client.setNextBundle({ bundleId })
  } finally {
    useUpdateProgressStore.getState().reset()
  }
  // Otherwise the phone takes the new bundle at the next start.
  if (mayReload()) await client.reload()
}

export async function syncMobileUpdate(
  client: UpdateClient = realClient,
  manifestUrl = MANIFEST_URL,
  mayReload?: () => boolean,
): Promise<void> {
  if (!client.isNativePlatform()) return
  try {
    const check = await checkMobileUpdate(client, manifestUrl)
    if (!check.hasUpdate) return
    if (check.requiresNewerApk) {
      logger.warn("[mobileUpdater] update blocked by minAppVersion", check.minAppVersion)
      return
    }
    await downloadAndApplyMobileUpdate(check, client, mayReload)
  } catch (error) {
    logger.warn("[mobileUpdater] sync skipped:", error)
  }
}

/** Whoever has touched the app since its start may be typing, or watching over a change. */
const isUntouched = () => navigator.userActivation?.hasBeenActive === false

/** Nobody asked for this update: it never takes the app away from somebody who uses it. */
export async function maybeAutoSync(
  mode: "auto" | "manual",
  client: UpdateClient = realClient,
  manifestUrl = MANIFEST_URL,
): Promise<void> {
  if (mode === "auto") await syncMobileUpdate(client, manifestUrl, isUntouched)
}

export async function getEffectiveVersion(client: UpdateClient = realClient): Promise<string> {
  const { bundleId } = await client.getCurrentBundle()
  return bundleId ?? (await client.getAppInfo()).version
}
