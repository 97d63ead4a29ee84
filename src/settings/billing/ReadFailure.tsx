import { useFailureText } from "@/core/http"
import type { Read } from "@/core/reads"
import { Notice } from "@/core/ui"
import { useTranslation } from "@/i18n"

/** Takes the place of what couldn't be read, or stands beside what is older. */
export function ReadFailure<Data>({
  read,
}: {
  read: Extract<Read<Data>, { kind: "failed" | "known" }>
}) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const isOlder = read.kind === "known"
  return (
    <Notice role="alert" action={{ label: t("common.try_again", "Try again"), run: read.retry }}>
      {isOlder
        ? t("common.outdated", "This couldn't be refreshed and may have changed.")
        : failureText(read.error, t("common.something_went_wrong", "Something went wrong."))}
    </Notice>
  )
}
