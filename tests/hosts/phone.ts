import type { CallDevice } from "./deviceOverHttp"
import { type ModelScript, modelPlugins } from "./modelPlugins"
import { createPlugins, type Plugins } from "./phonePlugins"

export interface PluginCall {
  plugin: string
  method: string
  options: unknown
}

export interface FakePhone {
  /** Every call the program made, oldest first. */
  calls: PluginCall[]
  /** Replace a method here to let it answer differently. */
  plugins: Plugins
  /** How the phone's language models behave from now on. */
  models: ModelScript
  emit(plugin: string, event: string, data?: unknown): void
  callsOf(plugin: string, method: string): unknown[]
}

type Listener = (data: unknown) => void

/** Makes the window a phone's web view. Must run before the program's modules are loaded. */
export function installPhone(device: CallDevice): FakePhone {
  const listeners = new Map<string, { plugin: string; event: string; listener: Listener }>()
  let lastListener = 0

  const phone: FakePhone = {
    calls: [],
    plugins: {},
    models: { stepMs: 250, fate: "arrives", tokenMs: 45 },
    emit(plugin, event, data) {
      for (const entry of [...listeners.values()]) {
        if (entry.plugin === plugin && entry.event === event) entry.listener(data)
      }
    },
    callsOf: (plugin, method) =>
      phone.calls
        .filter((call) => call.plugin === plugin && call.method === method)
        .map(({ options }) => options),
  }
  phone.plugins = {
    ...createPlugins(device, phone.emit),
    ...modelPlugins(phone.emit, phone.models),
  }

  const promised = (name: string) => ({ name, rtype: "promise" })
  const host = window as unknown as { Capacitor?: object; androidBridge?: object }
  host.androidBridge = {}
  // Plugins that are loaded already keep the object: a test's next phone goes into the same one.
  host.Capacitor = Object.assign(host.Capacitor ?? {}, {
    PluginHeaders: Object.entries(phone.plugins).map(([name, methods]) => ({
      name,
      methods: [
        ...Object.keys(methods).map(promised),
        promised("removeListener"),
        { name: "addListener", rtype: "callback" },
      ],
    })),
    convertFileSrc: (uri: string) => uri.replace(/^file:\/\/\//, "/__host/phone/files/"),
    async nativePromise(plugin: string, method: string, options?: { callbackId?: string }) {
      if (method === "removeListener") {
        listeners.delete(options?.callbackId ?? "")
        return
      }
      phone.calls.push({ plugin, method, options })
      return phone.plugins[plugin]?.[method]?.(options ?? {})
    },
    async nativeCallback(
      plugin: string,
      _method: string,
      { eventName }: { eventName: string },
      listener: Listener,
    ) {
      lastListener += 1
      listeners.set(String(lastListener), { plugin, event: eventName, listener })
      return String(lastListener)
    },
  })
  return phone
}
