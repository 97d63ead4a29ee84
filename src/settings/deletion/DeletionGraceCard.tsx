import { CalendarClock } from "lucide-react"
import { Button, Spinner } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"

interface DeletionGraceCardProps {
  purgeAt: string | null
  canCancel: boolean
  onCancel(): void
  isCancelling: boolean
}

export function DeletionGraceCard(props: DeletionGraceCardProps) {
  const { t } = useTranslation()
  const { purgeAt, canCancel, onCancel, isCancelling } = props
  const date = purgeAt ? writtenDate(purgeAt, { dateStyle: "long" }) : ""
  return (
    <div data-testid="delete-account-grace" className="flex flex-col gap-3 bg-warn/10 p-4">
      <h3 className="flex items-center gap-2 text-sm font-semibold">
        <CalendarClock aria-hidden className="size-5 text-warn" />
        {t("settings.privacy.delete.grace_title", "Account scheduled for deletion")}
      </h3>
      <p className="text-sm">
        {canCancel
          ? t(
              "settings.privacy.delete.grace_desc",
              "Your account and data will be permanently deleted on {{date}}. You can still cancel before then.",
              { date },
            )
          : t(
              "settings.privacy.delete.grace_purging_desc",
              "Your account is being deleted. This can no longer be cancelled.",
            )}
      </p>
      {canCancel && (
        <Button
          size="lg"
          className="h-auto w-full py-2 whitespace-normal"
          data-testid="delete-account-cancel-grace"
          disabled={isCancelling}
          onClick={onCancel}
        >
          {isCancelling && <Spinner className="size-4 text-current" />}
          {t("settings.privacy.delete.grace_cancel", "Cancel deletion and keep my account")}
        </Button>
      )}
    </div>
  )
}
