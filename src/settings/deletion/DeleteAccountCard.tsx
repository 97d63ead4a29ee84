import { TriangleAlert } from "lucide-react"
import { useState } from "react"
import { toast } from "sonner"
import { useFailureText } from "@/core/http"
import { ReadView } from "@/core/reads"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DeleteAccountDialog } from "./DeleteAccountDialog"
import { DeletionGraceCard } from "./DeletionGraceCard"
import { useAccountDeletion } from "./useAccountDeletion"

export function DeleteAccountCard() {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const [isOpen, setOpen] = useState(false)
  const { read, requesting, cancelling } = useAccountDeletion()

  const cancel = () =>
    cancelling.mutate(undefined, {
      onError: (error) =>
        toast.error(
          failureText(
            error,
            t(
              "settings.privacy.delete.cancel_error",
              "We couldn't cancel the deletion. Please refresh and try again.",
            ),
          ),
        ),
    })

  return (
    <>
      {read.kind === "failed" && (
        <div className="px-4 pt-4">
          <Title />
        </div>
      )}
      <ReadView read={read} empty={null}>
        {({ status, purge_at }) =>
          status === "none" ? (
            <Offer onOpen={() => setOpen(true)} />
          ) : (
            <DeletionGraceCard
              purgeAt={purge_at}
              canCancel={status === "pending"}
              onCancel={cancel}
              isCancelling={cancelling.isPending}
            />
          )
        }
      </ReadView>
      <DeleteAccountDialog
        open={isOpen}
        onOpenChange={setOpen}
        requestDeletion={requesting.mutateAsync}
      />
    </>
  )
}

function Title() {
  const { t } = useTranslation()
  return (
    <h3 className="flex items-center gap-2 text-sm font-semibold">
      <TriangleAlert aria-hidden className="size-5 shrink-0 text-destructive" />
      {t("settings.privacy.delete.title", "Delete my account and data")}
    </h3>
  )
}

function Offer({ onOpen }: { onOpen(): void }) {
  const { t } = useTranslation()
  return (
    <div data-testid="delete-account-card" className="flex flex-col gap-3 bg-destructive/5 p-4">
      <Title />
      <p className="text-sm text-muted-foreground">
        {t(
          "settings.privacy.delete.subtitle",
          "Permanently remove your account and everything associated with it.",
        )}
      </p>
      <Button
        variant="destructive"
        size="lg"
        className="h-auto w-full py-2 whitespace-normal"
        data-testid="delete-account-open"
        onClick={onOpen}
      >
        {t("settings.privacy.delete.cta", "Delete my account and data")}
      </Button>
    </div>
  )
}
