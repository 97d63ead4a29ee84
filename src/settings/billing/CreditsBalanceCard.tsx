import { useQuery } from "@tanstack/react-query"
import { Coins } from "lucide-react"
import { readOf } from "@/core/reads"
import { Badge, Card, Spinner } from "@/core/ui"
import { tKey, useTranslation, writtenDate } from "@/i18n"
import { type CreditsBalance, creditQueries } from "./credits"
import { ReadFailure } from "./ReadFailure"

export function CreditsBalanceCard() {
  const { t } = useTranslation()
  const read = readOf(useQuery(creditQueries.balance()))

  return (
    <Card data-testid="credits-balance-card" className="flex flex-col gap-3 p-4">
      <h2 className="flex items-center gap-2 text-sm font-semibold">
        <Coins aria-hidden className="size-5 text-leaf" />
        {t("credits.balance.title", "Credits")}
      </h2>
      {read.kind === "unknown" && (
        <p
          role="status"
          data-testid="credits-balance-loading"
          className="flex items-center gap-3 text-sm text-muted-foreground"
        >
          <Spinner />
          {t("credits.balance.loading", "Loading…")}
        </p>
      )}
      {read.kind === "failed" && <ReadFailure read={read} />}
      {read.kind === "none" && <Balance credits={{ balance: 0 }} />}
      {read.kind === "known" && <Balance credits={read.data} />}
      {read.kind === "known" && read.outdated && <ReadFailure read={read} />}
    </Card>
  )
}

function Balance({ credits }: { credits: CreditsBalance }) {
  const { t } = useTranslation()
  const { balance, grade, next_grant } = credits
  return (
    <>
      <div className="flex flex-wrap items-baseline gap-x-3 gap-y-1">
        <span data-testid="credits-balance-eur" className="tabular text-3xl font-semibold">
          €{(balance / 100).toFixed(2)}
        </span>
        <span data-testid="credits-balance-count" className="text-sm text-muted-foreground">
          {t("credits.balance.credits", { count: balance })}
        </span>
        {grade && (
          <Badge variant="secondary" data-testid="credits-grade">
            {t(tKey(`credits.grade.${grade}`), grade)}
          </Badge>
        )}
      </div>
      {next_grant && (
        <p data-testid="credits-next-grant" className="text-sm text-muted-foreground">
          {t("credits.balance.nextGrant", {
            amount: next_grant.amount,
            // A day without an hour, which the time zone must not move.
            date:
              writtenDate(next_grant.date, { dateStyle: "medium", timeZone: "UTC" }) ||
              next_grant.date,
          })}
        </p>
      )}
    </>
  )
}
