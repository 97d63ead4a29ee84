import { useState } from "react"
import { logger } from "@/core/log"
import {
  type OrganizerRestoreResult,
  type RestoreOptions,
  verifyOrganizerExport,
} from "@/organizer/data/copies"
import { useOpenOrganizer } from "@/organizer/data/runtime"
import {
  OrganizerAreaMissingError,
  OrganizerScopeError,
  OrganizerValidationError,
} from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import { exportOrganizer, restoreOrganizer, retireOrganizer } from "@/organizer/page/recovery"

type Operation = "export" | "restore" | "retire"

interface Restore {
  text: string
  /** What the user has agreed to so far. */
  options: RestoreOptions
}

/** What the export, restore and retire parts of the sheet say; one thing at a time. */
export type RecoveryNotice =
  | { kind: "idle" | "busy" | "retire-confirm" | "retired" }
  | { kind: "exported"; fileName: string }
  | ({ kind: "restore-confirm" } & Restore)
  /** Some items cite areas that this device lacks, and the user is asked. */
  | ({ kind: "areas-missing" } & Restore)
  | { kind: "restored"; rows: OrganizerRestoreResult["rows"] }
  | { kind: "error"; reason: Operation | "need-export" | "other-account" | "invalid-file" }

export type OrganizerRecovery = ReturnType<typeof useOrganizerRecovery>

export function useOrganizerRecovery() {
  const store = useOpenOrganizer()
  const [notice, setNotice] = useState<RecoveryNotice>({ kind: "idle" })
  const [verifiedExport, setVerifiedExport] = useState<string | null>(null)

  async function run(
    operation: Operation,
    work: (store: OrganizerStore) => Promise<RecoveryNotice>,
  ) {
    setNotice({ kind: "busy" })
    try {
      if (!store) throw new Error("el Organizer local no está abierto")
      setNotice(await work(store))
    } catch (error) {
      logger.warn(`[organizer] ${operation} fallido`, error)
      const needsExport = operation === "retire" && error instanceof OrganizerValidationError
      setNotice({ kind: "error", reason: needsExport ? "need-export" : operation })
    }
  }

  const restore = (text: string, options: RestoreOptions) =>
    run("restore", (store) => restored(store, { text, options }))

  const retire = (options: Parameters<typeof retireOrganizer>[1]) =>
    run("retire", async (store) => {
      await retireOrganizer(store, options)
      setVerifiedExport(null)
      return { kind: "retired" }
    })

  return {
    /** False while nothing may be started. */
    ready: store !== null && notice.kind !== "busy",
    notice,
    hasVerifiedExport: verifiedExport !== null,

    exportNow: () =>
      run("export", async (store) => {
        const { text, fileName } = await exportOrganizer(store)
        setVerifiedExport(text)
        return { kind: "exported", fileName }
      }),

    async chooseRestoreFile(file: File) {
      if (!store) return
      setNotice({ kind: "busy" })
      let text: string
      try {
        text = await file.text()
        await verifyOrganizerExport(text, store.scope)
      } catch (error) {
        const isForeign = error instanceof OrganizerScopeError
        setNotice({ kind: "error", reason: isForeign ? "other-account" : "invalid-file" })
        return
      }
      await restore(text, {})
    },

    confirmRestore: ({ text, options }: Restore) =>
      restore(text, { ...options, replaceExisting: true }),
    restoreWithoutAreas: ({ text, options }: Restore) =>
      restore(text, { ...options, withoutMissingAreas: true }),

    retireWithExport: () =>
      verifiedExport === null
        ? setNotice({ kind: "error", reason: "need-export" })
        : void retire({ verifiedExportText: verifiedExport }),
    askRetireWithoutExport: () => setNotice({ kind: "retire-confirm" }),
    confirmRetireWithoutExport: () => retire({ confirmIrreversibleLoss: true }),

    dismiss: () => setNotice({ kind: "idle" }),
  }
}

async function restored(store: OrganizerStore, asked: Restore): Promise<RecoveryNotice> {
  const { text, options } = asked
  // Asked each time: something may have been written while the last question stood there.
  if (!options.replaceExisting && (await store.lifecycle.countData()) > 0) {
    return { kind: "restore-confirm", ...asked }
  }
  try {
    const { rows } = await restoreOrganizer(store, text, options)
    return { kind: "restored", rows }
  } catch (error) {
    if (error instanceof OrganizerAreaMissingError) return { kind: "areas-missing", ...asked }
    throw error
  }
}
