import { Check } from "lucide-react"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { PASSWORD_CHECKS, passwordChecks, passwordScore } from "./model/rules"

const COLORS = ["bg-input", "bg-red-500", "bg-amber-500", "bg-lime-500", "bg-emerald-500"]
const LEVELS = ["weak", "weak", "medium", "medium", "strong"] as const

export function PasswordStrengthMeter({ password }: { password: string }) {
  const { t } = useTranslation()
  const score = passwordScore(password)
  const checks = passwordChecks(password)
  return (
    <div aria-live="polite" className="space-y-2.5">
      <div className="flex h-4 items-center gap-3">
        <div className="h-1.5 flex-1 overflow-hidden rounded-full bg-secondary">
          <div
            style={{ width: `${score * 25}%` }}
            className={cn(
              "h-full rounded-full transition-all duration-300 ease-calm",
              COLORS[score],
            )}
          />
        </div>
        {password && (
          <span className="text-xs font-medium">
            {t(`welcome.password_strength_${LEVELS[score] ?? "weak"}`)}
          </span>
        )}
      </div>
      <ul className="grid grid-cols-2 gap-x-3 gap-y-1.5 text-xs">
        {PASSWORD_CHECKS.map((check) => (
          <li
            key={check}
            data-met={checks[check]}
            className={cn(
              "flex items-center gap-1.5",
              checks[check] ? "text-leaf" : "text-muted-foreground",
            )}
          >
            {checks[check] ? (
              <Check className="size-3.5 shrink-0" strokeWidth={3} aria-hidden="true" />
            ) : (
              <span className="mx-1 size-1.5 shrink-0 rounded-full bg-current opacity-50" />
            )}
            {t(`welcome.password_req_${check}`)}
          </li>
        ))}
      </ul>
    </div>
  )
}
