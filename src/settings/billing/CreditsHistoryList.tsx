import { useQuery } from "@tanstack/react-query"
import { ReadView, readOf } from "@/core/reads"
import { Card, cn, keyboardScroll } from "@/core/ui"
import { tKey, useTranslation, writtenDate } from "@/i18n"
import { type CreditsHistoryItem, creditQueries } from "./credits"

export function CreditsHistoryList() {
  const { t } = useTranslation()
  const read = readOf(useQuery(creditQueries.history()))
  return (
    <section className="flex flex-col gap-2">
      <h2 className="px-1 text-label text-muted-foreground">
        {t("credits.history.title", "History")}
      </h2>
      <Card>
        <ReadView
          read={read}
          empty={
            <p data-testid="credits-history-empty" className="p-4 text-sm text-muted-foreground">
              {t("credits.history.empty", "No credit movements yet.")}
            </p>
          }
        >
          {(items) => (
            <ul
              data-testid="credits-history"
              aria-label={t("credits.history.title", "History")}
              ref={keyboardScroll}
              className="max-h-64 divide-y overflow-y-auto"
            >
              {items.map((item) => (
                <Movement key={item.id} item={item} />
              ))}
            </ul>
          )}
        </ReadView>
      </Card>
    </section>
  )
}

function Movement({ item }: { item: CreditsHistoryItem }) {
  const { t } = useTranslation()
  const { amount, created_at, description_i18n_key, description_params } = item
  return (
    <li className="flex items-center justify-between gap-4 px-4 py-3 text-sm">
      <div className="min-w-0">
        <p>{t(tKey(description_i18n_key), description_params)}</p>
        <p className="text-muted-foreground">{writtenDate(created_at, { dateStyle: "medium" })}</p>
      </div>
      <span
        data-testid="credits-history-amount"
        className={cn("tabular font-medium", amount < 0 ? "text-destructive" : "text-leaf")}
      >
        {amount < 0 ? amount : `+${amount}`}
      </span>
    </li>
  )
}
