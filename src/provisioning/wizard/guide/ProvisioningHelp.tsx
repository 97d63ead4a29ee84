import { RefreshCw, RotateCw, Sparkles, TriangleAlert, Undo2, Wifi } from "lucide-react"
import { useAiDrawerStore } from "@/assistant/context/screen"
import { type FeatureFlags, features } from "@/core/config"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogTitle,
  SheetContent,
} from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"

interface ProvisioningHelpSheetProps {
  open: boolean
  step: number
  onOpenChange: (open: boolean) => void
  flags?: FeatureFlags
}

export function ProvisioningHelpSheet(props: ProvisioningHelpSheetProps) {
  const { open, step, onOpenChange, flags = features } = props
  const { t } = useTranslation()
  const n = Math.min(Math.max(step, 1), 5) as 1 | 2 | 3 | 4 | 5
  const key = `provisioning.help.step${n}` as const
  function askAi() {
    onOpenChange(false)
    useAiDrawerStore.getState().open({ tabId: "provisioning", hint: `provisioning:step-${n}` })
  }
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <SheetContent data-testid="prov-help-content" className="max-h-[75dvh]">
        <DialogTitle className="pr-8 leading-snug">{t(`${key}.title`)}</DialogTitle>
        <DialogDescription className="text-base text-foreground">
          {t(`${key}.body`)}
        </DialogDescription>
        {flags.aiChat && (
          <Button data-testid="prov-help-ask-ai" className="w-full" onClick={askAi}>
            <Sparkles aria-hidden="true" />
            {t("provisioning.help.ask_ai")}
          </Button>
        )}
      </SheetContent>
    </Dialog>
  )
}

const REMEDIES = [
  [RotateCw, "provisioning.error_help.sol1"],
  [Wifi, "provisioning.error_help.sol2"],
  [Undo2, "provisioning.error_help.sol3"],
] as const satisfies readonly (readonly [typeof Wifi, TextKey])[]

interface ProvisioningErrorHelpDialogProps {
  open: boolean
  /** The step behind the dialog can go on from where it failed. */
  canRepeat: boolean
  onClose: () => void
}

export function ProvisioningErrorHelpDialog({
  open,
  canRepeat,
  onClose,
}: ProvisioningErrorHelpDialogProps) {
  const { t } = useTranslation()
  return (
    <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
      <DialogContent data-testid="prov-error-help" className="max-w-md">
        <TriangleAlert className="size-8 text-warn" aria-hidden="true" />
        <DialogTitle>{t("provisioning.error_help.title")}</DialogTitle>
        <DialogDescription>{t("provisioning.error_help.intro")}</DialogDescription>
        <ol className="space-y-3 text-sm">
          {canRepeat && (
            <li className="flex gap-3">
              <RefreshCw className="mt-0.5 size-5 shrink-0 text-leaf" aria-hidden="true" />
              {t("provisioning.error_help.again", { button: t("provisioning.flow.retry") })}
            </li>
          )}
          {REMEDIES.map(([Icon, key]) => (
            <li key={key} className="flex gap-3">
              <Icon className="mt-0.5 size-5 shrink-0 text-leaf" aria-hidden="true" />
              {t(key)}
            </li>
          ))}
        </ol>
        <Button onClick={onClose}>{t("provisioning.error_help.close")}</Button>
      </DialogContent>
    </Dialog>
  )
}
