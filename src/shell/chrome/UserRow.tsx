import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function UserRow({ expanded = true }: { expanded?: boolean }) {
  const { t } = useTranslation()
  return (
    <div className={cn("flex items-center gap-3 px-1", !expanded && "justify-center")}>
      <span className="flex size-9 shrink-0 items-center justify-center rounded-full bg-accent text-sm font-semibold text-accent-foreground">
        C
      </span>
      {expanded && (
        <div className="min-w-0 text-sm leading-tight">
          <p className="truncate font-medium">{t("nav.user", "Usuario")}</p>
          <p className="truncate text-xs text-muted-foreground">
            {t("nav.tenant", "Organización")}
          </p>
        </div>
      )}
    </div>
  )
}
