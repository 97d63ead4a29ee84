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
  /** For a part of a card or sheet: without the room that a whole screen gives them. */
  inline?: boolean
  children: (data: Data) => ReactNode
}

export function ReadView<Data>({ read, empty, failure, inline, children }: ReadViewProps<Data>) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const tryAgain = t("common.try_again", "Try again")
  switch (read.kind) {
    case "unknown":
      if (inline) return <Spinner label={t("common.loading", "Loading…")} />
      return (
        <div className="flex justify-center px-6 py-12 fade-motion [animation-delay:250ms]">
          <Spinner label={t("common.loading", "Loading…")} className="size-7" />
        </div>
      )
    case "none":
      return empty
    case "failed":
      if (inline) {
        const otherwise = failure ?? t("common.read_failed", "This couldn't be read.")
        return (
          <Notice role="alert" action={{ label: tryAgain, run: read.retry }}>
            {failureText(read.error, otherwise)}
          </Notice>
        )
      }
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
            <Notice action={{ label: tryAgain, run: read.retry }}>
              {t("common.outdated", "This couldn't be refreshed and may have changed.")}
            </Notice>
          )}
          {children(read.data)}
        </>
      )
  }
}
