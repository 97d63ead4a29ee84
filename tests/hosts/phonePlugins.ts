import type { CallDevice } from "./deviceOverHttp"
import { createRedIvav } from "./lan/redIvav"
import { createModuleInstaller } from "./moduleInstaller"
import { provisioningPlugins } from "./provisioningPlugins"

// biome-ignore lint/suspicious/noExplicitAny: each plugin method has options of its own.
export type PluginMethod = (options: any) => unknown
export type Plugins = Record<string, Record<string, PluginMethod>>

const FILE_METHODS = [
  "writeFile",
  "readFile",
  "deleteFile",
  "mkdir",
  "rmdir",
  "readdir",
  "stat",
  "getUri",
  "rename",
  "copy",
]

const done = () => undefined

export const networkStatus = () =>
  navigator.onLine === false
    ? { connected: false, connectionType: "none" }
    : { connected: true, connectionType: "wifi" }

interface ScheduledNotification {
  id: number
  schedule?: unknown
  isExactNotification?: boolean
}

interface HostRequest {
  url: string
  headers?: Record<string, string>
  data?: unknown
}

/** The phone hands the content over as Base64 text. */
async function postThroughHost({ url, headers, data }: HostRequest) {
  const body = data === undefined ? undefined : JSON.stringify(data)
  const answer = await fetch(url, { method: "POST", headers, body })
  const bytes = new Uint8Array(await answer.arrayBuffer())
  return { status: answer.status, data: btoa(Array.from(bytes, toCharacter).join("")) }
}

const toCharacter = (byte: number) => String.fromCharCode(byte)

export function createPlugins(
  device: CallDevice,
  emit: (plugin: string, event: string, data?: unknown) => void,
): Plugins {
  const pending = new Map<number, { id: number }>()
  const bundleIds = new Set<string>()
  let running: string | null = null
  let next: string | null = null

  return {
    App: {
      getInfo: () => ({ name: "Caldrimo", id: "test.caldrimo", build: "1", version: "1.0.0" }),
      getState: () => ({ isActive: document.visibilityState === "visible" }),
      getLaunchUrl: done,
      exitApp: done,
      minimizeApp: done,
    },
    StatusBar: { setStyle: done, setOverlaysWebView: done, setBackgroundColor: done },
    SystemBars: { setStyle: done },
    Keyboard: { setResizeMode: done, setAccessoryBarVisible: done, hide: done },
    CapacitorHttp: { post: postThroughHost },
    Network: { getStatus: networkStatus },
    LocalNotifications: {
      checkPermissions: () => ({ display: "granted" }),
      requestPermissions: () => ({ display: "granted" }),
      createChannel: done,
      schedule({ notifications }: { notifications: ScheduledNotification[] }) {
        // Unless told otherwise, Android 14 leaves the app and asks for a permission in its settings.
        if (notifications.some(({ isExactNotification }) => isExactNotification !== false)) {
          throw new Error("The phone's settings cover the app")
        }
        for (const notification of notifications) {
          if (notification.schedule) pending.set(notification.id, notification)
        }
        return { notifications: notifications.map(({ id }) => ({ id })) }
      },
      getPending: () => ({ notifications: [...pending.values()] }),
      cancel({ notifications }: { notifications: { id: number }[] }) {
        for (const { id } of notifications) pending.delete(id)
      },
    },
    FirebaseMessaging: {
      checkPermissions: () => ({ receive: "granted" }),
      requestPermissions: () => ({ receive: "granted" }),
      getToken: () => ({ token: "fake-phone-token" }),
      deleteToken: done,
    },
    FirebaseAuthentication: {
      getCurrentUser: () => ({ user: null }),
      signOut: done,
      getIdToken: () => ({ token: "fake-firebase-token" }),
      signInWithGoogle: () => ({ user: null, credential: { idToken: "fake-google-id-token" } }),
    },
    LiveUpdate: {
      getCurrentBundle: () => ({ bundleId: running }),
      getNextBundle: () => ({ bundleId: next }),
      getDownloadedBundles: () => ({ bundleIds: [...bundleIds] }),
      deleteBundle({ bundleId }: { bundleId: string }) {
        bundleIds.delete(bundleId)
        if (next === bundleId) next = null
      },
      async downloadBundle({ bundleId, url, checksum }: Record<string, string>) {
        if (bundleIds.has(bundleId!)) throw new Error("bundle already exists.")
        const archive = await (await fetch(url!)).arrayBuffer()
        for (const progress of [0.25, 0.5, 1]) {
          emit("LiveUpdate", "downloadBundleProgress", { bundleId, progress })
          await new Promise((resolve) => setTimeout(resolve, 300))
        }
        const digest = new Uint8Array(await crypto.subtle.digest("SHA-256", archive))
        const found = Array.from(digest, (byte) => byte.toString(16).padStart(2, "0")).join("")
        if (found !== checksum) throw new Error("Checksum of the bundle doesn't match")
        bundleIds.add(bundleId!)
      },
      setNextBundle({ bundleId }: { bundleId: string }) {
        if (!bundleIds.has(bundleId)) throw new Error("bundle not found.")
        next = bundleId
      },
      reload() {
        running = next
      },
    },
    Filesystem: Object.fromEntries(
      FILE_METHODS.map((method) => [
        method,
        (options: unknown) => device("files", method, options),
      ]),
    ),
    ...provisioningPlugins(),
    ModulePackageInstaller: createModuleInstaller(device, (event) =>
      emit("ModulePackageInstaller", "installProgress", event),
    ),
    RedIvav: createRedIvav(device, (progress) => emit("RedIvav", "progress", progress)),
    GodotBridge: { open: ({ scene }) => device("spatialEditor", "openOnPhone", scene) },
    CapacitorSQLite: {
      createConnection: ({ database }) => device("sqlite", "create", database),
      open: ({ database }) => device("sqlite", "open", database),
      closeConnection: ({ database }) => device("sqlite", "close", database),
      execute: async ({ database, statements }) => {
        await device("sqlite", "execute", database, statements)
        return { changes: { changes: 0 } }
      },
      run: async ({ database, statement, values }) => {
        await device("sqlite", "query", database, statement, values)
        return { changes: { changes: 0, values: [] } }
      },
      query: async ({ database, statement, values }) => ({
        values: await device("sqlite", "query", database, statement, values),
      }),
      isDatabase: async ({ database }) => ({ result: await device("sqlite", "exists", database) }),
      deleteDatabase: ({ database }) => device("sqlite", "delete", database),
      checkConnectionsConsistency: async ({ dbNames }) => ({
        result: await device("sqlite", "isConsistent", dbNames),
      }),
    },
  }
}
