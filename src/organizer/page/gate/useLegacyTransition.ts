import { useState } from "react"
import { logger } from "@/core/log"
import {
  type LegacyImportRecords,
  type LegacyImportReport,
  type LegacyOrganizerSource,
  legacyOrganizerSource,
  parseLegacyOrganizerExport,
} from "@/organizer/data/legacy"
import { bumpOrganizerVersion, useOpenOrganizer } from "@/organizer/data/runtime"
import { OrganizerAreaMissingError } from "@/organizer/data/scope"

type ErrorReason = "fetch" | "invalid" | "save"

export type LegacyStep =
  | { kind: "intro" }
  | { kind: "loading" }
  /** `withoutAreas`: some tasks cite areas that this device lacks, and the user is asked. */
  | { kind: "preview"; payload: unknown; records: LegacyImportRecords; withoutAreas: boolean }
  | { kind: "saving" }
  | { kind: "done"; report: LegacyImportReport }
  | { kind: "error"; reason: ErrorReason }

/** The one choice that each organizer begins with: copy the older records, or start empty. */
export function useLegacyTransition(source: LegacyOrganizerSource = legacyOrganizerSource) {
  const store = useOpenOrganizer()
  const [step, setStep] = useState<LegacyStep>({ kind: "intro" })

  function fail(reason: ErrorReason, message: string, error: unknown) {
    logger.warn(`[organizer] ${message}`, error)
    setStep({ kind: "error", reason })
  }

  return {
    ready: store !== null,
    step,

    async load() {
      if (!store) return
      setStep({ kind: "loading" })
      let payload: unknown
      try {
        payload = await source.fetch()
      } catch (error) {
        return fail("fetch", "no se pudo leer la exportación legacy", error)
      }
      try {
        const records = parseLegacyOrganizerExport(payload, store.scope)
        setStep({ kind: "preview", payload, records, withoutAreas: false })
      } catch (error) {
        fail("invalid", "exportación legacy no válida", error)
      }
    },

    async confirm() {
      if (!store || step.kind !== "preview") return
      const { payload, withoutAreas } = step
      setStep({ kind: "saving" })
      try {
        const options = { withoutMissingAreas: withoutAreas }
        const report = await store.legacy.importPrivate(payload, undefined, options)
        setStep({ kind: "done", report })
      } catch (error) {
        if (error instanceof OrganizerAreaMissingError) setStep({ ...step, withoutAreas: true })
        else fail("save", "importación legacy fallida", error)
      }
    },

    async startEmpty() {
      if (!store) return
      setStep({ kind: "saving" })
      try {
        await store.legacy.startEmpty()
        bumpOrganizerVersion()
      } catch (error) {
        fail("save", "no se pudo fijar empezar vacío", error)
      }
    },

    finish: bumpOrganizerVersion,
    back: () => setStep({ kind: "intro" }),
  }
}
