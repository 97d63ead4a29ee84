import { Check, Gift, ShieldCheck } from "lucide-react"
import { toast } from "sonner"
import type { ConsentItem } from "@/core/consent"
import { useFailureText } from "@/core/http"
import { Badge, Card, Spinner, Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ReadFailure } from "./ReadFailure"
import { useConsents } from "./useConsents"

const CONSENT_ROWS = [
  {
    type: "newsletter",
    titleKey: "consent.newsletter.title",
    title: "Newsletter de Caldrimo",
    textKey: "consent.newsletter.desc",
    text: "Novedades, consejos y avisos de Caldrimo.",
  },
  {
    type: "partner_offers",
    titleKey: "consent.partnerOffers.title",
    title: "Ofertas de marcas asociadas",
    textKey: "consent.partnerOffers.desc",
    text: "Ofertas seleccionadas, enviadas por Caldrimo — tu email no se comparte.",
  },
] as const

export function ConsentCard() {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const { read, change } = useConsents()
  const consents = read.kind === "known" ? read.data : null

  const choose = (type: string, granted: boolean) =>
    change.mutate(
      { type, granted },
      {
        onError: (error) =>
          toast.error(
            failureText(
              error,
              t("consent.reaccept.error", "No se pudo guardar. Intentá de nuevo."),
            ),
          ),
      },
    )

  return (
    <Card data-testid="consent-card" className="divide-y">
      <h2 className="flex items-center gap-2 p-4 text-sm font-semibold">
        <ShieldCheck aria-hidden className="size-5 text-leaf" />
        {t("consent.title", "Privacidad y comunicaciones")}
        {read.kind === "unknown" && <Spinner label={t("common.loading", "Loading…")} />}
      </h2>
      {(read.kind === "failed" || (read.kind === "known" && read.outdated)) && (
        <div className="p-4">
          <ReadFailure read={read} />
        </div>
      )}
      {CONSENT_ROWS.map((row) => (
        <ConsentRow
          key={row.type}
          row={row}
          consent={consents?.find(({ consent_type }) => consent_type === row.type)}
          isKnown={consents !== null}
          disabled={!consents || change.isPending}
          onChange={(granted) => choose(row.type, granted)}
        />
      ))}
      {consents?.some(({ consent_type, granted }) => consent_type === "terms" && granted) && (
        <p data-testid="consent-terms-status" className="p-4 text-sm text-muted-foreground">
          {t("consent.termsAccepted", "Términos y privacidad aceptados.")}
        </p>
      )}
    </Card>
  )
}

interface ConsentRowProps {
  row: (typeof CONSENT_ROWS)[number]
  consent: ConsentItem | undefined
  isKnown: boolean
  disabled: boolean
  onChange(granted: boolean): void
}

function ConsentRow({ row, consent, isKnown, disabled, onChange }: ConsentRowProps) {
  const { t } = useTranslation()
  const { type } = row
  const title = t(row.titleKey, row.title)
  return (
    <div
      data-testid={`consent-row-${type}`}
      className="flex items-center justify-between gap-4 p-4 text-sm"
    >
      <div className="flex min-w-0 flex-col gap-1">
        <p className="font-medium">{title}</p>
        <p className="text-muted-foreground">{t(row.textKey, row.text)}</p>
        {consent?.credited && (
          <Badge variant="secondary" data-testid={`consent-credited-${type}`}>
            <Check aria-hidden />
            {t("consent.credited", "Créditos acreditados")}
          </Badge>
        )}
        {isKnown && !consent?.credited && (
          <p
            data-testid={`consent-incentive-${type}`}
            className="flex items-center gap-1.5 text-leaf"
          >
            <Gift aria-hidden className="size-4 shrink-0" />
            {t("consent.incentive", "Aceptá y ganá créditos gratis")}
          </p>
        )}
      </div>
      <Switch
        checked={consent?.granted ?? false}
        disabled={disabled}
        aria-label={title}
        data-testid={`consent-switch-${type}`}
        onCheckedChange={onChange}
      />
    </div>
  )
}
