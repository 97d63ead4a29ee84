import type { LucideIcon } from "lucide-react"
import type { ReactNode } from "react"
import { Button, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface StepButtonsProps {
  back: { run: () => void; disabled?: boolean }
  /** Without it, a step that is left by choosing something. */
  next?: {
    label: ReactNode
    icon?: LucideIcon
    run?: () => void
    disabled?: boolean
    /** What is being done; replaces the label. */
    busy?: ReactNode
    title?: string
  }
}

/** Back and forward of one step. Without a `run`, the forward button submits its form. */
export function StepButtons({ back, next }: StepButtonsProps) {
  const { t } = useTranslation()
  const Icon = next?.icon
  return (
    <div className="flex flex-wrap gap-3 pt-2">
      <Button type="button" variant="outline" onClick={back.run} disabled={back.disabled}>
        {t("provisioning.back")}
      </Button>
      {next && (
        <Button
          type={next.run ? "button" : "submit"}
          className="min-w-min flex-1 basis-0"
          onClick={next.run}
          disabled={next.disabled || Boolean(next.busy)}
          title={next.title}
        >
          {next.busy ? (
            <>
              <Spinner className="text-current" />
              {next.busy}
            </>
          ) : (
            <>
              {next.label}
              {Icon && <Icon aria-hidden="true" />}
            </>
          )}
        </Button>
      )}
    </div>
  )
}
