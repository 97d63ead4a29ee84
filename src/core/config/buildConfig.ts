const env = import.meta.env as ImportMetaEnv & Record<string, string | undefined>

/** Values compiled into the build. A deployment supplies them as `VITE_…` variables. */
export const BUILD_CONFIG = {
  MODE: env.MODE,
  PROD: env.PROD,
  DEV: env.DEV,
  SSR: env.SSR,
  BASE_URL: env.BASE_URL,
  API_URL: env.VITE_API_URL,
  AI_URL: atPageOrigin(env.VITE_AI_URL, "/ai/v1"),
  APP_ENV: env.VITE_APP_ENV ?? env.MODE,
  /** Where an unclaimed controller answers; only development has another address than the real one. */
  CONTROLLER_URL: env.MODE === "development" ? env.VITE_CONTROLLER_URL : undefined,
  ALLOW_DASHBOARD_WITHOUT_DEVICE: env.VITE_ALLOW_DASHBOARD_WITHOUT_DEVICE ?? "false",
  ASSISTANT: env.VITE_ASSISTANT === "on",
  ENABLE_AREA3D: env.VITE_ENABLE_AREA3D ?? "false",
  HARNESS_BUILD: env.VITE_HARNESS_BUILD ?? "false",
  USE_REST: env.VITE_USE_REST ?? "true",
  USE_WS: env.VITE_USE_WS ?? "true",
  MOBILE_UPDATE_URL: env.VITE_MOBILE_UPDATE_URL,
  FIREBASE_API_KEY: env.VITE_FIREBASE_API_KEY,
  FIREBASE_APP_ID: env.VITE_FIREBASE_APP_ID,
  FIREBASE_AUTH_DOMAIN: env.VITE_FIREBASE_AUTH_DOMAIN,
  FIREBASE_MEASUREMENT_ID: env.VITE_FIREBASE_MEASUREMENT_ID ?? "",
  FIREBASE_MESSAGING_SENDER_ID: env.VITE_FIREBASE_MESSAGING_SENDER_ID,
  FIREBASE_PROJECT_ID: env.VITE_FIREBASE_PROJECT_ID,
  FIREBASE_STORAGE_BUCKET: env.VITE_FIREBASE_STORAGE_BUCKET,
  BG_FORCE: env.VITE_BG_FORCE,
  SUPPORT_EMAIL: env.VITE_SUPPORT_EMAIL ?? "support@caldrimo.example",
  /** Subtitles end with its name, so speech recognition makes it up from silence. */
  SUBTITLE_CREDIT: env.VITE_SUBTITLE_CREDIT || "amara.org",
  /** The page that an extension shows over the whole screen; it alone gets the access token. */
  SIMULATOR_ORIGIN: env.VITE_SIMULATOR_ORIGIN,
  MAP_TILES_WARM: env.VITE_MAP_TILES_WARM,
  MAP_TILES_DARK: env.VITE_MAP_TILES_DARK,
  MAP_TILES_SATELLITE: env.VITE_MAP_TILES_SATELLITE,
  MAP_ATTRIBUTION: env.VITE_MAP_ATTRIBUTION,
  MAP_IMAGERY_ATTRIBUTION: env.VITE_MAP_IMAGERY_ATTRIBUTION,
} as const

/** The address of a file in `public/`, given from its root: the app may lie in a folder of its host. */
export function publicFile(path: `/${string}`): string {
  return `${BUILD_CONFIG.BASE_URL}${path.slice(1)}`
}

/** Port 4010 marks the local service, which the page reaches through its own origin. */
export function isLocalServiceUrl(url: string | undefined): boolean {
  return url?.includes("4010") ?? false
}

// AI calls use absolute addresses, so the local service's needs the origin spelled out.
function atPageOrigin(url: string | undefined, path: string): string | undefined {
  return isLocalServiceUrl(url) && typeof window !== "undefined"
    ? `${window.location.origin}${path}`
    : url
}
