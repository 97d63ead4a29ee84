import { create } from "zustand"
import { localLlamaEngine, readLoadedVariant } from "@/assistant/onDevice/engine"
import {
  type CompatibilityMap,
  LOCAL_MODEL_VARIANTS,
  type LocalModelVariantId,
  runDevicePreflight,
} from "@/assistant/onDevice/variants"
import { usePreferencesStore } from "@/core/preferences"
import {
  beginMaintenance,
  currentMaintenance,
  endMaintenance,
  type MaintenanceBlock,
} from "./maintenance"
import {
  isTransferring,
  type LocalModelStatus,
  type ModelErrorCode,
  normalizeModelErrorCode,
  UNAVAILABLE_MODEL_STATUS,
} from "./model/status"
import {
  LocalAiModels,
  type ModelCatalog,
  type ModelDeletionResult,
  type ModelProgressEvent,
  type ModelStateEvent,
} from "./modelPlugin"
import { addModelProgressListener, addModelStateListener, forgetTransfer } from "./stateEvents"

interface LocalModelStore {
  initialized: boolean
  status: LocalModelStatus
  catalog: ModelCatalog | null
  compatibility: CompatibilityMap | null
  /** The model in the phone's memory. */
  loaded: LocalModelVariantId | null
  block: MaintenanceBlock | null
  /** What went wrong last, and with which model: the installed one may be as good as ever. */
  failure: { variant: LocalModelVariantId; code: ModelErrorCode } | null
  lastDeletion: ModelDeletionResult | null

  /** Looks at the phone again; also for the second time. */
  initialize(): Promise<void>
  /** Asks what is in memory: the phone may take it back at any time. */
  refreshLoaded(): Promise<void>
  refreshManifest(wantedBy: LocalModelVariantId): Promise<void>
  /** True when the transfer runs or has ended already. */
  start(variant: LocalModelVariantId, allowMobileData?: boolean): Promise<boolean>
  pause(): Promise<void>
  resume(variant: LocalModelVariantId, allowMobileData?: boolean): Promise<boolean>
  cancel(): Promise<void>
  /** True when nothing of the model is left. */
  remove(variant: LocalModelVariantId): Promise<boolean>
  load(variant: LocalModelVariantId): Promise<void>
}

export const useLocalModelStore = create<LocalModelStore>()((set, get) => {
  let subscribing: Promise<unknown> | null = null
  let lastCompleted: string | null = null

  const changeStatus = (change: Partial<LocalModelStatus>) =>
    set(({ status }) => ({ status: { ...status, ...change } }))

  const compatibilityOf = (variant: LocalModelVariantId) =>
    get().compatibility?.get(variant)?.compatibility.state

  function fail(variant: LocalModelVariantId, error: unknown, otherwise?: ModelErrorCode): false {
    const errorCode = normalizeModelErrorCode(error, otherwise)
    changeStatus({ state: "error", errorCode })
    set({ failure: { variant, code: errorCode } })
    selectInstalled()
    return false
  }

  /** Whoever wanted another model and didn't get it goes on with the one that is there. */
  function selectInstalled() {
    const { installed, active } = get().status
    if (!installed || active || currentMaintenance()?.isStarting) return
    usePreferencesStore.getState().setLocalAiSelectedVariant(installed.variant)
  }

  async function refreshStatus() {
    set({ status: await LocalAiModels.status() })
    selectInstalled()
  }

  /** After a call that may or may not have reached the download. */
  async function refreshAfterFailure() {
    await refreshStatus().catch(() => changeStatus({ errorCode: "DOWNLOAD_FAILED" }))
  }

  async function freeMemoryOfReplaced() {
    const { loaded, status } = get()
    if (!loaded || !status.installed || loaded === status.installed.variant) return
    await localLlamaEngine.unload()
    set({ loaded: null })
  }

  async function follow(event: ModelStateEvent) {
    const { requestId, variant, state } = event
    const maintenance = currentMaintenance()
    if (maintenance?.isStarting && requestId && variant === maintenance.variant) {
      maintenance.requestId = requestId
    }
    const { active } = get().status
    const expected = maintenance?.requestId ?? active?.requestId
    if (requestId ? requestId !== expected : maintenance || active) return

    changeStatus({
      state,
      errorCode: event.errorCode ?? null,
      active: isTransferring(state) && active ? { ...active, state } : null,
    })
    if (isTransferring(state) || !requestId) return
    lastCompleted = requestId
    const failed = variant ?? maintenance?.variant ?? active?.variant
    if (state === "error" && failed) {
      set({ failure: { variant: failed, code: normalizeModelErrorCode(event.errorCode) } })
    }
    await refreshStatus()
      .then(freeMemoryOfReplaced)
      .catch(() => undefined)
    endMaintenance(requestId)
    selectInstalled()
  }

  function count(event: ModelProgressEvent) {
    const { active } = get().status
    if (active?.requestId === event.requestId) changeStatus({ active: { ...active, ...event } })
  }

  const subscribe = () => {
    subscribing ??= Promise.all([
      addModelStateListener((event) => {
        follow(event).catch(() => changeStatus({ state: "error", errorCode: "DOWNLOAD_FAILED" }))
      }),
      addModelProgressListener(count),
    ]).catch((error) => {
      subscribing = null
      throw error
    })
    return subscribing
  }

  function begin(operation: "transfer" | "delete", variant: LocalModelVariantId): boolean {
    const install = get().status.installed ? "change" : "install"
    const block = beginMaintenance(
      operation === "delete" ? "delete" : install,
      variant,
      compatibilityOf(variant) ?? "INCOMPATIBLE",
    )
    set({ block })
    return !block
  }

  async function transfer(
    variant: LocalModelVariantId,
    call: () => Promise<{ requestId: string }>,
  ): Promise<boolean> {
    const maintenance = currentMaintenance()
    if (!maintenance) return false
    Object.assign(maintenance, { variant, requestId: null, isStarting: true })
    set({ failure: null, lastDeletion: null })
    usePreferencesStore.getState().setLocalAiSelectedVariant(variant)
    forgetTransfer()
    try {
      const { requestId } = await call()
      maintenance.isStarting = false
      if (requestId === lastCompleted) {
        await refreshStatus().catch(() => undefined)
        return true
      }
      maintenance.requestId = requestId
      const resumed = get().status.active
      const entry = get().catalog?.variants.find((one) => one.variant === variant)
      changeStatus({
        state: "downloading",
        errorCode: null,
        active: {
          downloadedBytes: "0",
          totalBytes: String(entry?.sizeBytes ?? 0),
          ...(resumed?.variant === variant ? resumed : {}),
          variant,
          requestId,
          state: "downloading",
        },
      })
      return true
    } catch (error) {
      endMaintenance()
      return fail(variant, error)
    }
  }

  return {
    initialized: false,
    status: UNAVAILABLE_MODEL_STATUS,
    catalog: null,
    compatibility: null,
    loaded: null,
    block: null,
    failure: null,
    lastDeletion: null,

    async initialize() {
      const loaded = await readLoadedVariant()
      try {
        await subscribe()
        const status = await LocalAiModels.status()
        // At once: while the device is checked, a download may come to its end.
        set({ status })
        const installed = status.installed?.variant ?? null
        const [compatibility, catalog] = await Promise.all([
          runDevicePreflight({ installed, loaded }),
          LocalAiModels.catalog().catch(() => null),
        ])
        set({ initialized: true, loaded, compatibility, catalog })
        selectInstalled()
      } catch (error) {
        const errorCode = normalizeModelErrorCode(error)
        set({
          initialized: true,
          loaded,
          status: { ...UNAVAILABLE_MODEL_STATUS, errorCode },
          compatibility: await runDevicePreflight(),
        })
      }
    },
    async refreshLoaded() {
      const loaded = await readLoadedVariant()
      if (loaded !== get().loaded) set({ loaded })
    },
    async refreshManifest(wantedBy) {
      try {
        set({ catalog: await LocalAiModels.refreshManifest(), block: null, failure: null })
        await refreshStatus()
      } catch (error) {
        fail(wantedBy, error)
      }
    },
    async start(variant, allowMobileData = false) {
      const held = currentMaintenance()
      if (held?.variant === variant && (held.isStarting || held.requestId)) return true
      if (compatibilityOf(variant) === "INCOMPATIBLE" || !LOCAL_MODEL_VARIANTS[variant].enabled) {
        return fail(variant, "PREFLIGHT_BLOCKED")
      }
      if (!get().catalog?.variants.some((entry) => entry.variant === variant)) {
        return fail(variant, "MANIFEST_UNAVAILABLE")
      }
      if (!begin("transfer", variant)) return false
      return transfer(variant, () => LocalAiModels.startDownload({ variant, allowMobileData }))
    },
    async pause() {
      const { active } = get().status
      if (!active) return
      try {
        await LocalAiModels.pause({ requestId: active.requestId })
        const { status } = get()
        // It may have come to its end meanwhile.
        if (status.active?.requestId !== active.requestId) return
        changeStatus({ state: "paused", active: { ...status.active, state: "paused" } })
      } catch {
        await refreshAfterFailure()
      }
    },
    async resume(variant, allowMobileData = false) {
      if (compatibilityOf(variant) === "INCOMPATIBLE") return fail(variant, "PREFLIGHT_BLOCKED")
      const held = currentMaintenance()
      if (held?.isStarting && held.variant === variant) return true
      // After a restart of the app nobody holds the slot for the paused download.
      const isOwn = held?.variant === variant && held.requestId !== null
      if (!isOwn && !begin("transfer", variant)) return false
      return transfer(variant, () => LocalAiModels.resume({ variant, allowMobileData }))
    },
    async cancel() {
      const { active } = get().status
      if (!active) return
      try {
        await LocalAiModels.cancel({ requestId: active.requestId })
        await refreshStatus()
      } catch {
        await refreshAfterFailure()
      }
      if (!get().status.active) endMaintenance(active.requestId)
    },
    async remove(variant) {
      if (!begin("delete", variant)) return false
      set({ failure: null, lastDeletion: null })
      try {
        if ((await readLoadedVariant()) === variant) {
          await localLlamaEngine.unload()
          set({ loaded: null })
        }
        const result = await LocalAiModels.delete({ variant })
        set({ lastDeletion: result })
        await refreshStatus()
        const isClean =
          result.absent && result.withinTolerance === true && result.leftovers.length === 0
        if (!isClean) set({ failure: { variant, code: "DELETE_FAILED" } })
        return isClean
      } catch (error) {
        return fail(variant, error, "DELETE_FAILED")
      } finally {
        endMaintenance()
      }
    },
    async load(variant) {
      if (get().loaded && get().loaded !== variant) {
        await localLlamaEngine.unload()
        set({ loaded: null })
      }
      const { variant: loaded } = await localLlamaEngine.load({ variant })
      set({ loaded })
    },
  }
})
