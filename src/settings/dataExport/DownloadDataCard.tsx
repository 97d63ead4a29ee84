import { Download } from "lucide-react"
import { toast } from "sonner"
import { useFailureText } from "@/core/http"
import { useSendOnce } from "@/core/reads"
import { Button, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { requestDataExport, saveDataExport } from "./dataExport"

export function DownloadDataCard() {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const exporting = useSendOnce({
    mutationFn: async () => saveDataExport(await requestDataExport()),
    onSuccess: () =>
      toast.success(t("settings.privacy.download.success", "Your data archive was downloaded.")),
    onError: (error) =>
      toast.error(
        failureText(
          error,
          t(
            "settings.privacy.download.error",
            "We couldn't prepare your download. Please try again.",
          ),
        ),
      ),
  })

  return (
    <div data-testid="download-data-card" className="flex flex-col gap-3 p-4">
      <h3 className="flex items-center gap-2 text-sm font-semibold">
        <Download aria-hidden className="size-5 text-leaf" />
        {t("settings.privacy.download.title", "Download my data")}
      </h3>
      <p className="text-sm text-muted-foreground">
        {t(
          "settings.privacy.download.subtitle",
          "Download an archive with all the data Caldrimo holds about your account.",
        )}
      </p>
      <Button
        size="lg"
        className="w-full"
        data-testid="download-data-button"
        disabled={exporting.isPending}
        onClick={() => exporting.mutate()}
      >
        {exporting.isPending ? (
          <Spinner className="size-4 text-current" />
        ) : (
          <Download aria-hidden />
        )}
        {exporting.isPending
          ? t("settings.privacy.download.loading", "Preparing your archive…")
          : t("settings.privacy.download.cta", "Download my data")}
      </Button>
    </div>
  )
}
