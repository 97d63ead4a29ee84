import { FileCheck2 } from "lucide-react"
import { useState } from "react"
import { toast } from "sonner"
import { logger } from "@/core/log"
import { hasNetwork } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import { useTermsGateStore } from "@/core/terms"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { getEulaText } from "./eulaTexts"
import { GateDialog, GateTitle } from "./GateDialog"
import { LegalTextLink } from "./LegalTextLink"
import { LegalTextModal } from "./LegalTextModal"
import { PrivacyPolicyModal } from "./lazyPrivacyPolicy"
import { putTermsConsent } from "./termsConsent"

function useTermsOfUse() {
  const { i18n } = useTranslation()
  return getEulaText((i18n.language ?? "en").slice(0, 2))
}

function TermsOfUse({ onClose }: { onClose(): void }) {
  const { title, text } = useTermsOfUse()
  return <LegalTextModal title={title} text={text} onClose={onClose} />
}

export function TermsReacceptModal() {
  const { t } = useTranslation()
  const terms = useTermsOfUse()
  const [running, setRunning] = useState<"saving" | "signingOut" | null>(null)
  const title = t("consent.reaccept.title", "Términos actualizados")

  const accept = async () => {
    setRunning("saving")
    try {
      await putTermsConsent()
      useTermsGateStore.getState().accept()
    } catch (error) {
      logger.warn("[terms] consent was not saved", error)
      toast.error(t("consent.reaccept.error", "No se pudo guardar. Intentá de nuevo."))
      setRunning(null)
    }
  }

  const signOut = async () => {
    setRunning("signingOut")
    if (
      await useAuthStore
        .getState()
        .logoutGlobal()
        .catch(() => false)
    ) {
      useTermsGateStore.getState().reset()
      return
    }
    toast.error(t(hasNetwork() ? "common.logout_error" : "common.offline"))
    setRunning(null)
  }

  return (
    <GateDialog role="alertdialog" aria-label={title} data-testid="terms-reaccept-modal">
      <GateTitle>
        <FileCheck2 className="size-6 text-leaf" aria-hidden="true" />
        {title}
      </GateTitle>
      <p className="text-sm leading-relaxed text-muted-foreground">
        {t(
          "consent.reaccept.body",
          "Actualizamos nuestros Términos y Política de Privacidad. Para seguir usando la app, revisá y aceptá la versión vigente.",
        )}
      </p>
      <LegalTextLink label={terms.title} Text={TermsOfUse} />
      <LegalTextLink
        label={t("settings.privacy_policy", "Privacy Policy")}
        Text={PrivacyPolicyModal}
      />
      <div className="flex flex-col-reverse gap-3 sm:flex-row sm:justify-end">
        <Button
          variant="outline"
          disabled={running !== null}
          onClick={signOut}
          data-testid="terms-reaccept-logout"
        >
          {t("consent.reaccept.logout", "Cerrar sesión")}
        </Button>
        <Button disabled={running !== null} onClick={accept} data-testid="terms-reaccept-accept">
          {running === "saving"
            ? t("consent.reaccept.saving", "Guardando…")
            : t("consent.reaccept.accept", "Aceptar y continuar")}
        </Button>
      </div>
    </GateDialog>
  )
}
