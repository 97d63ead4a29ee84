import type { CallDevice } from "./deviceOverHttp"
import { createDesktopLan } from "./lan/desktopLan"
import { createModuleInstaller } from "./moduleInstaller"

export interface DesktopCall {
  channel: string
  message: string
  args: unknown
}

interface SqlArgs {
  db: string
  names: string[]
  statements: string
  statement: string
  values?: unknown[]
}

/** Puts the desktop shell's bridge on the window. Must run before the program starts. */
export function installDesktop(device: CallDevice, restart = () => location.reload()) {
  const calls: DesktopCall[] = []

  const sqlite: Record<string, (args: SqlArgs) => unknown> = {
    create: ({ db }) => device("sqlite", "create", db),
    open: ({ db }) => device("sqlite", "open", db),
    close: ({ db }) => device("sqlite", "close", db),
    execute: ({ db, statements }) => device("sqlite", "execute", db, statements),
    run: ({ db, statement, values }) => device("sqlite", "query", db, statement, values),
    query: async ({ db, statement, values }) => ({
      values: await device("sqlite", "query", db, statement, values),
    }),
    isDatabase: async ({ db }) => ({ result: await device("sqlite", "exists", db) }),
    consistency: async ({ names }) => ({ result: await device("sqlite", "isConsistent", names) }),
  }

  const progressListeners = new Set<(event: unknown) => void>()
  const modules = createModuleInstaller(device, (event) => {
    for (const listener of progressListeners) listener(event)
  }) as Record<string, (args: unknown) => Promise<unknown>>

  const bridge = {
    isDesktop: true,
    getVersion: () => "1.0.0",
    checkForUpdates: async () => (await fetch("/api/v1/updates/desktop.json")).json(),
    downloadAndInstall: async () => undefined,
    googleSignIn: async () => ({ idToken: "fake-google-id-token" }),
    godot: { open: (scene: string) => device("spatialEditor", "openOnDesktop", scene) },
    ombrix: {
      async call(method: string, args: unknown) {
        try {
          return { ok: true, value: await modules[method]?.(args) }
        } catch (error) {
          const { message, code } = error as Error & { code?: string }
          return { ok: false, message, code }
        }
      },
      onProgress(listener: (event: unknown) => void) {
        progressListeners.add(listener)
        return () => progressListeners.delete(listener)
      },
    },
    lan: createDesktopLan(device, restart),
    sqlite: {
      async call(message: string, args: unknown) {
        calls.push({ channel: "sqlite", message, args })
        return sqlite[message]?.(args as SqlArgs)
      },
    },
  }
  Object.assign(window, { caldrimoDesktop: bridge })
  return { calls, bridge }
}

export type FakeDesktop = ReturnType<typeof installDesktop>
