/*
 * Holds what the app knows of the phone's models and carries out downloads, deletions and loading.
 * `initialize` comes first, because `start` needs the catalog and the compatibility it fetches. An
 * action takes the maintenance slot, calls the phone and merges the answer into `status`;
 * afterwards state events arrive through `follow`, which reads the phone again once a download
 * ends. `settle` then gives the slot back. `asked` bridges the time between a request and its
 * answer, when events can't be matched yet.
 */
import { create } from "zustand"
import { localLlamaEngine, readLoadedVariant } from "@/assistant/onDevice/engine"
import {
  type CompatibilityMap,
  LOCAL_MODEL_VARIANTS,
  type LocalModelVariantId,
  runDevicePreflight,
} from "@/assistant/onDevice/variants"
import { logger } from "@/core/log"
import { usePreferencesStore } from "@/core/preferences"
import {
  beginMaintenance,
  endMaintenance,
  isMaintaining,
  type MaintenanceBlock,
} from "./maintenance"
import { type ModelCatalog, readCatalog, readProgressEvent, readStatus } from "./model/reports"
import {
  isTransferring,
  type LocalModelStatus,
  type ModelErrorCode,
  normalizeModelErrorCode,
  UNAVAILABLE_MODEL_STATUS,
} from "./model/status"
import { afterEvent, afterProgress, afterStart, type ModelStateEvent } from "./model/transfer"
import { LocalAiModels, type ModelDeletionResult } from "./modelPlugin"
import { addModelStateListener } from "./stateEvents"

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
  // Kept so that repeated calls of `initialize` share one set of listeners.
  let subscribing: Promise<unknown> | null = null
  /**
   * The download that the phone was asked for and hasn't named yet. Its first news may come before
   * the answer: they wait until it is known whose they are.
   */
  let asked: { variant: LocalModelVariantId; news: ModelStateEvent[] } | null = null

  const changeStatus = (change: Partial<LocalModelStatus>) =>
    set(({ status }) => ({ status: { ...status, ...change } }))

  const compatibilityOf = (variant: LocalModelVariantId) =>
    get().compatibility?.get(variant)?.compatibility.state

  // Returns false so that actions can end with `return fail(...)`. The failure goes into `status`
  // and, with its variant, into `failure`, which outlives the next reading of the status.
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
    // While a download runs or is asked for, the selection stays on the model being fetched.
    if (!installed || active || asked) return
    usePreferencesStore.getState().setLocalAiSelectedVariant(installed.variant)
  }

  /** Without a download, nothing keeps the assistant from answering. */
  function settle() {
    // Both are checked: between request and answer `active` may still be null though the slot is
    // needed.
    if (!asked && !get().status.active) endMaintenance("transfer")
    selectInstalled()
  }

  async function readPhone(): Promise<void> {
    // `asked` is compared by identity, and each transfer makes a new object, so even a second
    // request for the same variant is noticed. If either value changed during the call, the answer
    // is thrown away and the phone asked again.
    const before = [asked, get().status.active?.requestId]
    const status = readStatus(await LocalAiModels.status())
    // A download that began or ended meanwhile is newer than this answer.
    if (before[0] !== asked || before[1] !== get().status.active?.requestId) return readPhone()
    set({ status })
  }

  const refreshStatus = () => readPhone().then(settle)

  /** After a call that may or may not have reached the download. */
  async function refreshAfterFailure() {
    // If the phone can't be read either, just the error code changes and the rest of the status
    // stays as last known. `settle` is skipped then, so the slot isn't released on a guess.
    await refreshStatus().catch(() => changeStatus({ errorCode: "DOWNLOAD_FAILED" }))
  }

  async function freeMemoryOfReplaced() {
    const { loaded, status } = get()
    // After `equilibrada` has replaced `ligera`, a loaded `ligera` is unloaded. If the loaded
    // variant is the installed one, or nothing is installed, memory is left as it is.
    if (!loaded || !status.installed || loaded === status.installed.variant) return
    await localLlamaEngine.unload()
    set({ loaded: null })
  }

  async function follow(event: ModelStateEvent) {
    if (asked) {
      asked.news.push(event)
      return
    }
    // Read before the event is applied, since `afterEvent` drops the download when it ends and its
    // variant is needed for `failure`.
    const { active } = get().status
    const status = afterEvent(get().status, event)
    if (!status) {
      // Transfer news of another download is dropped quietly; an end or an error that fits no
      // download is logged.
      if (!isTransferring(event.state)) logger.error("MODEL_STATE_EVENT_INVALID", event.state)
      return
    }
    set({ status })
    // Goes on just for the event that ends a download. Pausing or verifying leaves `active` set.
    if (!active || status.active) return
    if (event.state === "error") {
      const code = normalizeModelErrorCode(event.errorCode)
      set({ failure: { variant: active.variant, code } })
    }
    // A failed reading or unloading is swallowed, so that `settle` still runs and frees the slot.
    await readPhone()
      .then(freeMemoryOfReplaced)
      .catch(() => undefined)
    settle()
  }

  function count(report: unknown) {
    const event = readProgressEvent(report)
    if (event) set(({ status }) => ({ status: afterProgress(status, event) }))
  }

  const subscribe = () => {
    subscribing ??= Promise.all([
      addModelStateListener((event) => void follow(event)),
      LocalAiModels.addListener("modelProgress", count),
    ]).catch((error) => {
      // Forgets the failed attempt; a kept rejection would fail every later `initialize`.
      subscribing = null
      throw error
    })
    return subscribing
  }

  // Takes the slot and stores the refusal, or null, in `block`. True obliges the caller to see
  // that the slot is given back.
  function begin(operation: "transfer" | "delete", variant: LocalModelVariantId): boolean {
    const install = get().status.installed ? "change" : "install"
    const block = beginMaintenance(
      operation === "delete" ? "delete" : install,
      compatibilityOf(variant) ?? "INCOMPATIBLE",
    )
    set({ block })
    return !block
  }

  // Shared by `start` and `resume`, which differ in `call` alone. The slot must be held already;
  // if the call fails it is released here, and after success it stays until the download ends.
  async function transfer(
    variant: LocalModelVariantId,
    call: () => Promise<{ requestId: string }>,
  ): Promise<boolean> {
    const news: ModelStateEvent[] = []
    // Set before the call, so that events which overtake its answer are collected in `news`.
    asked = { variant, news }
    set({ failure: null, lastDeletion: null })
    usePreferencesStore.getState().setLocalAiSelectedVariant(variant)
    try {
      const { requestId } = await call()
      const entry = get().catalog?.variants.find((one) => one.variant === variant)
      const started = { variant, requestId, totalBytes: entry?.sizeBytes ?? "0" }
      set(({ status }) => ({ status: afterStart(status, started) }))
    } catch (error) {
      // Cleared before `fail`, or `selectInstalled` would still see a request and leave the
      // selection on the model that wasn't got.
      asked = null
      endMaintenance("transfer")
      return fail(variant, error)
    }
    // Must precede the loop: with `asked` set, `follow` would push every event back onto the list
    // being walked, and the loop wouldn't end.
    asked = null
    // One after another, as an end must not be handled before the news that preceded it.
    for (const event of news) await follow(event)
    return true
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
        // Listening starts before the status is read, so a change between the two isn't missed.
        await subscribe()
        // Before the device is checked: meanwhile a download may come to its end.
        await readPhone()
        const installed = get().status.installed?.variant ?? null
        // A missing catalog is tolerated: installed models stay usable, and `start` answers
        // "MANIFEST_UNAVAILABLE" until one is fetched.
        const [compatibility, catalog] = await Promise.all([
          runDevicePreflight({ installed, loaded }),
          LocalAiModels.catalog()
            .then(readCatalog)
            .catch(() => null),
        ])
        set({ initialized: true, loaded, compatibility, catalog })
        // Covers a download that ended while the device was being checked.
        settle()
      } catch (error) {
        const errorCode = normalizeModelErrorCode(error)
        // `initialized` becomes true here as well: it says that the attempt is over, not that it
        // worked.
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
      // Leaves the store alone when nothing changed, which spares its subscribers an update.
      if (loaded !== get().loaded) set({ loaded })
    },
    // The list covers all variants; `wantedBy` merely names the one that a failure is recorded
    // for.
    async refreshManifest(wantedBy) {
      try {
        const catalog = readCatalog(await LocalAiModels.refreshManifest())
        set({ catalog, block: null, failure: null })
        await refreshStatus()
      } catch (error) {
        fail(wantedBy, error)
      }
    },
    async start(variant, allowMobileData = false) {
      // Checked before the slot is asked for, so a second tap neither starts another download nor
      // clears `failure`.
      if ([asked?.variant, get().status.active?.variant].includes(variant)) return true
      if (compatibilityOf(variant) === "INCOMPATIBLE" || !LOCAL_MODEL_VARIANTS[variant].enabled) {
        return fail(variant, "PREFLIGHT_BLOCKED")
      }
      // Also true while the catalog is null.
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
        // Read again after the wait, since events may have changed the status; the old `active`
        // serves for comparison.
        const { status } = get()
        // It may have come to its end meanwhile.
        if (status.active?.requestId !== active.requestId) return
        changeStatus({ state: "paused", active: { ...status.active, state: "paused" } })
      } catch {
        await refreshAfterFailure()
      }
    },
    async resume(variant, allowMobileData = false) {
      // Unlike `start`, this doesn't ask the catalog.
      if (compatibilityOf(variant) === "INCOMPATIBLE") return fail(variant, "PREFLIGHT_BLOCKED")
      if (asked?.variant === variant) return true
      // After a restart of the app nobody holds the slot for the paused download.
      const isOwn = get().status.active?.variant === variant && isMaintaining("transfer")
      if (!isOwn && !begin("transfer", variant)) return false
      return transfer(variant, () => LocalAiModels.resume({ variant, allowMobileData }))
    },
    async cancel() {
      const { active } = get().status
      if (!active) return
      try {
        await LocalAiModels.cancel({ requestId: active.requestId })
        // Reads what the phone has left; once `active` is gone, `settle` inside frees the slot.
        await refreshStatus()
      } catch {
        await refreshAfterFailure()
      }
    },
    async remove(variant) {
      if (!begin("delete", variant)) return false
      set({ failure: null, lastDeletion: null })
      try {
        // Asks the engine rather than trusting `loaded`, which may be out of date, and unloads the
        // model before its files are deleted.
        if ((await readLoadedVariant()) === variant) {
          await localLlamaEngine.unload()
          set({ loaded: null })
        }
        const result = await LocalAiModels.delete({ variant })
        set({ lastDeletion: result })
        // The `settle` in here releases transfers alone, so the deletion keeps its slot until
        // `finally`.
        await refreshStatus()
        const isClean =
          result.absent && result.withinTolerance === true && result.leftovers.length === 0
        // The call can succeed and still leave something: `absent` true with one entry in
        // `leftovers` gives false. `status` keeps what the phone just reported, as `fail` isn't
        // used here.
        if (!isClean) set({ failure: { variant, code: "DELETE_FAILED" } })
        return isClean
      } catch (error) {
        return fail(variant, error, "DELETE_FAILED")
      } finally {
        endMaintenance("delete")
      }
    },
    // Another model is unloaded first, so that two needn't fit in memory at once. Errors of the
    // engine reach the caller instead of `failure`; after a failed switch `loaded` is already
    // null.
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
