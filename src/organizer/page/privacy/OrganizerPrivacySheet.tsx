import { Smartphone } from "lucide-react"
import { type ReactNode, useState } from "react"
import { Button, Panel, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useOrganizerQuery } from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { OrganizerDisclosureText } from "@/organizer/page/gate"
import { PrivacyExportSection } from "./PrivacyExportSection"
import { PrivacyRestoreSection } from "./PrivacyRestoreSection"
import { PrivacyRetireSection } from "./PrivacyRetireSection"
import { PrivacyLine } from "./PrivacySection"
import { type OrganizerRecovery, useOrganizerRecovery } from "./useOrganizerRecovery"

/** `children` are further sections. What was exported is remembered while the sheet is closed. */
export function OrganizerPrivacySheet({ children }: { children: ReactNode }) {
  const { t } = useTranslation()
  const recovery = useOrganizerRecovery()
  const [open, setOpen] = useState(false)
  const title = t("organizer.local.privacy_open")
  return (
    <>
      <Button
        variant="ghost"
        size="icon"
        data-testid="organizer-privacy-open"
        aria-label={title}
        title={title}
        onClick={() => setOpen(true)}
      >
        <Smartphone aria-hidden />
      </Button>
      <Panel open={open} onOpenChange={setOpen} title={title} data-testid="organizer-privacy-sheet">
        <div className="grid gap-5">
          <OwnSections recovery={recovery} />
          {children}
        </div>
      </Panel>
    </>
  )
}

type Counts = Awaited<ReturnType<OrganizerStore["lifecycle"]["countTables"]>>

/** Reads the counts, and so is only there while the sheet is open. */
function OwnSections({ recovery }: { recovery: OrganizerRecovery }) {
  const { t } = useTranslation()
  const { data: counts, error } = useOrganizerQuery(
    "counts",
    (store): Promise<Counts | null> => store.lifecycle.countTables(),
    null,
  )
  const stored = counts && Object.values(counts).reduce((sum, count) => sum + count, 0)
  return (
    <>
      <section data-testid="privacy-data" className="grid gap-3">
        <h3 className="font-semibold">{t("organizer.local.privacy_data_title")}</h3>
        <OrganizerDisclosureText messages={["m1", "m2", "m3", "m4"]} />
        {counts && (
          <p data-testid="privacy-counts" className="text-sm">
            {t("organizer.local.privacy_counts", { ...counts })}
          </p>
        )}
        {!counts && !error && <Spinner label={t("common.loading")} />}
        {Boolean(error) && (
          <PrivacyLine alert testId="privacy-counts-error">
            {t("organizer.read_error")}
          </PrivacyLine>
        )}
      </section>
      <PrivacyExportSection recovery={recovery} />
      <PrivacyRestoreSection recovery={recovery} />
      <PrivacyRetireSection recovery={recovery} stored={stored} />
    </>
  )
}
