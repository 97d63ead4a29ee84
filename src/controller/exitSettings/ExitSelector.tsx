import { exitProfileMeta } from "@/controller/exits"
import { publicFile } from "@/core/config"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface ExitSelectorProps {
  active: number
  onChange(exitNum: number): void
  summaries: readonly { exitNum: number; routingKey: string | undefined }[]
  names?: Readonly<Record<number, string>>
}

export function ExitSelector({ active, onChange, summaries, names = {} }: ExitSelectorProps) {
  const { t } = useTranslation()
  return (
    <div className="grid grid-cols-[repeat(auto-fit,minmax(max(8rem,22%),1fr))] gap-2">
      {summaries.map(({ exitNum, routingKey }) => {
        const iconId = 389 + exitNum
        return (
          <button
            key={exitNum}
            type="button"
            aria-pressed={exitNum === active}
            onClick={() => onChange(exitNum)}
            className={cn(
              "flex min-h-16 items-center gap-2.5 rounded-2xl border p-2 text-left",
              "transition-colors duration-150 ease-calm",
              exitNum === active ? "border-primary bg-accent text-accent-foreground" : "bg-card",
            )}
          >
            <img
              src={publicFile(`/co2-fan-frames/${iconId}_76x76.png`)}
              alt=""
              data-output-icon-id={iconId}
              className="size-10 shrink-0"
            />
            <span className="min-w-0">
              <span className="block truncate text-sm font-semibold">
                {names[exitNum] ?? t("velkor_fan.exits.exit_label", "Exit {{n}}", { n: exitNum })}
              </span>
              <span className="block truncate text-xs text-muted-foreground">
                {t(exitProfileMeta(routingKey).shortLabel)}
              </span>
            </span>
          </button>
        )
      })}
    </div>
  )
}
