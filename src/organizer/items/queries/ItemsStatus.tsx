import type { Read } from "@/core/reads"
import { Notice, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

/** Stands over a timeline or a month, which would look free of items while nobody knows them. */
export function ItemsStatus({ reads }: { reads: readonly Read<unknown>[] }) {
  const { t } = useTranslation()
  const failed = reads.find((read) => read.kind === "failed")
  if (failed) {
    return (
      <Notice role="alert" action={{ label: t("common.try_again"), run: failed.retry }}>
        {t("organizer.read_error")}
      </Notice>
    )
  }
  if (reads.every((read) => read.kind !== "unknown")) return null
  return (
    <div className="flex justify-center fade-motion [animation-delay:250ms]">
      <Spinner label={t("organizer.loading")} />
    </div>
  )
}
