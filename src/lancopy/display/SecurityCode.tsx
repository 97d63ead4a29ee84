import { useTranslation } from "@/i18n"

/** The code that both screens show; people compare it, screen readers spell it. */
export function SecurityCode({ code, testId }: { code: string; testId: string }) {
  const { t } = useTranslation()
  return (
    <p className="my-2 text-center font-mono text-4xl font-semibold tracking-widest text-foreground">
      <span aria-hidden data-testid={testId}>
        {code.length === 6 ? `${code.slice(0, 3)} ${code.slice(3)}` : code}
      </span>
      <span className="sr-only">
        {t("settings.lan_sync.sas_label", { code: [...code].join(" ") })}
      </span>
    </p>
  )
}
