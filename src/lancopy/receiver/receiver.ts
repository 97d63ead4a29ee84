import { logger } from "@/core/log"
import { loadIncomingAreasSnapshot } from "@/lancopy/bundle"
import {
  isLanDomain,
  isRetryableLanError,
  type LanClient,
  type LanIncomingDomain,
  type LanIncomingSummary,
  ReceiverError,
} from "@/lancopy/desktopLink"
import { buildLanPreview, type LanPreview } from "@/lancopy/merge"
import type { AreasSnapshot } from "@/places/database"
import type { MediaLedger } from "./media"
import {
  type PreparedDomain,
  type PrepareOptions,
  prepareAreas,
  type ReceiverParts,
} from "./prepareAreas"

type Phase = "idle" | "preparing" | "prepared" | "applying"

export type ApplyOutcome = { confirmed: false } | { confirmed: true; result: unknown }

/**
 * Stands between a received copy and the restart that installs it. The desktop's own areas are only
 * read here: the shell swaps the prepared database in.
 */
export function createLanReceiver(parts: ReceiverParts) {
  const { lan, areas, files } = parts
  const ledger: MediaLedger = new Map()
  let phase: Phase = "idle"
  let checked: { sha256: string; copy: AreasSnapshot } | null = null

  async function during<T>(
    working: Phase,
    expected: Phase | null,
    work: () => Promise<T>,
    after: { success: (result: T) => Phase; failure: (error: unknown) => Phase },
  ): Promise<T> {
    if (phase === "preparing" || phase === "applying") {
      throw new ReceiverError("BUSY", "otra operación del receptor sigue en curso")
    }
    if (expected && phase !== expected) {
      throw expected === "idle"
        ? new ReceiverError(
            "ALREADY_PREPARED",
            "ya hay una copia preparada: se aplica o se descarta",
          )
        : new ReceiverError("NOT_PREPARED", "no hay nada preparado")
    }
    phase = working
    try {
      const result = await work()
      phase = after.success(result)
      return result
    } catch (error) {
      phase = after.failure(error)
      throw error
    }
  }

  /** Preview and preparation read the same copy: it is fetched and checked once. */
  async function loadCopy(
    incoming: LanIncomingDomain,
    signal?: AbortSignal,
  ): Promise<AreasSnapshot> {
    const { sha256 } = incoming.data
    if (checked?.sha256 !== sha256) {
      checked = { sha256, copy: await loadIncomingAreasSnapshot(lan, incoming, signal) }
    }
    return checked.copy
  }

  async function dropPrepared(): Promise<void> {
    await lan.discardStaging().catch((error) => {
      logger.warn("[lan-receiver] no se pudo descartar el staging", error)
    })
    for (const path of [...ledger.keys()]) {
      await files.remove(path).then(
        () => ledger.delete(path),
        () => undefined,
      )
    }
    if (ledger.size > 0) {
      logger.warn(
        "[lan-receiver] quedan medios sin borrar; los recogerá la próxima limpieza",
        ledger.size,
      )
    }
  }

  /** The shell asks the user, then swaps the databases while nobody has the areas open. */
  async function commit(
    confirm: LanClient["confirmApply"],
    run: (token: string) => Promise<unknown>,
  ): Promise<ApplyOutcome> {
    const userId = areas.userId()
    const confirmation = await confirm()
    if (!confirmation.confirmed) return { confirmed: false }
    if (areas.userId() !== userId) {
      await lan.abortApply().catch(() => undefined)
      throw new ReceiverError("STAGING_NAME", "la cuenta cambió mientras se confirmaba")
    }
    const giveUp = async () => {
      await lan.abortApply().catch(() => undefined)
      await areas.reopen()
    }
    try {
      await areas.close()
    } catch (cause) {
      await giveUp()
      throw new ReceiverError("AREAS_CLOSE_FAILED", "Áreas no se pudo cerrar", { cause })
    }
    try {
      return { confirmed: true, result: await run(confirmation.token) }
    } catch (error) {
      if (!isRetryableLanError(error)) await giveUp()
      throw error
    }
  }

  return {
    get phase() {
      return phase
    },

    async preview(signal?: AbortSignal): Promise<LanPreview> {
      const summary = await lan.listIncoming()
      const incoming = summary.domains.areas
      const copy = incoming ? await loadCopy(incoming, signal) : null
      const rooms = await areas.rooms().catch((error) => {
        logger.warn("[lan-receiver] no se pudo leer lo que hay en Áreas", error)
        return null
      })
      const rows = await areas.readRows().catch((error) => {
        logger.warn("[lan-receiver] no se pudieron leer los nombres de Áreas", error)
        return null
      })
      return buildLanPreview(summary, copy, { rooms, labels: rows?.room_object_labels ?? null })
    },

    prepare: (
      domains: readonly string[],
      options: PrepareOptions = {},
    ): Promise<PreparedDomain[]> =>
      during(
        "preparing",
        "idle",
        async () => {
          const incoming = selectIncoming(await lan.listIncoming(), domains)
          const userId = areas.userId()
          if (userId === null) {
            throw new ReceiverError("NO_ACCOUNT", "Áreas necesita una cuenta con sesión")
          }
          try {
            options.onProgress?.({ step: "reading", domain: "areas" })
            const copy = await loadCopy(incoming, options.signal)
            return [await prepareAreas(parts, incoming, { userId, copy, ledger }, options)]
          } catch (error) {
            await dropPrepared()
            throw error
          }
        },
        { success: () => "prepared", failure: () => "idle" },
      ),

    discard: (): Promise<void> =>
      during("preparing", null, dropPrepared, { success: () => "idle", failure: () => "idle" }),

    apply: (): Promise<ApplyOutcome> =>
      during(
        "applying",
        "prepared",
        async () => {
          const outcome = await commit(lan.confirmApply, lan.apply)
          if (outcome.confirmed) ledger.clear()
          return outcome
        },
        {
          success: ({ confirmed }) => (confirmed ? "idle" : "prepared"),
          failure: (error) => (isRetryableLanError(error) ? "applying" : "prepared"),
        },
      ),

    undo: (domains?: string[]): Promise<ApplyOutcome> =>
      during("applying", "idle", () => commit(() => lan.confirmUndo(domains), lan.undo), {
        success: () => "idle",
        failure: (error) => (isRetryableLanError(error) ? "applying" : "idle"),
      }),
  }
}

function selectIncoming(
  { domains: incoming }: LanIncomingSummary,
  selected: readonly string[],
): LanIncomingDomain {
  if (selected.length === 0) {
    throw new ReceiverError("NOTHING_SELECTED", "no se eligió ningún dominio")
  }
  if (!selected.every(isLanDomain) || new Set(selected).size < selected.length) {
    throw new ReceiverError("DOMAIN_NOT_RECEIVED", "dominio desconocido o repetido")
  }
  if (!incoming.areas) throw new ReceiverError("DOMAIN_NOT_RECEIVED", "la copia no trae Áreas")
  return incoming.areas
}
