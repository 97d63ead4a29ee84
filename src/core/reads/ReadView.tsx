import type { ReactNode } from "react"
import { useFailureText } from "@/core/http"
import { ErrorState, Notice, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { Read } from "./model/read"

interface ReadViewProps<Data> {
  read: Read<Data>
  empty: ReactNode
  /** What couldn't be read, as a sentence. */
  failure?: string
  children: (data: Data) => ReactNode
}

export function ReadView<Data>({ read, empty, failure, children }: ReadViewProps<Data>) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  switch (read.kind) {
    case "unknown":
      return (
        <div className="flex justify-center px-6 py-12 fade-motion [animation-delay:250ms]">
          <Spinner label={t("common.loading", "Loading…")} className="size-7" />
        </div>
      )
    case "none":
      return empty
    case "failed":
      return (
        <ErrorState
          title={failure}
          description={failureText(read.error, "") || undefined}
          onRetry={read.retry}
        />
      )
    case "known":
      return (
        <>
          {read.outdated && (
            <Notice action={{ label: t("common.try_again", "Try again"), run: read.retry }}>
              {t("common.outdated", "This couldn't be refreshed and may have changed.")}
            </Notice>
          )}
          {children(read.data)}
        </>
      )
  }
}
