import { useLayoutEffect, useState } from "react"
import { sendWaitingChanges } from "@/controller/setpoint"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
} from "@/core/ui"
import { useTranslation } from "@/i18n"

interface DepartureDialogProps {
  open: boolean
  /** The change wasn't stored: it won't save itself. */
  hasFailed: boolean
  onWait(): void
  onContinue(): void
}

/** An ordinary save has ended by then: it needs no question. */
const PATIENCE_MS = 1000

export function DepartureDialog({ open, hasFailed, onWait, onContinue }: DepartureDialogProps) {
  const { t } = useTranslation()
  const [isLate, setLate] = useState(false)

  useLayoutEffect(() => {
    if (!open) return
    sendWaitingChanges()
    const timer = setTimeout(() => setLate(true), PATIENCE_MS)
    return () => {
      clearTimeout(timer)
      setLate(false)
    }
  }, [open])

  return (
    <Dialog open={open && (isLate || hasFailed)} onOpenChange={(next) => !next && onWait()}>
      <DialogContent data-testid="departure-dialog">
        <DialogHeader>
          <DialogTitle>{t("velkor_fan.departure.title", "Cambio aún no guardado")}</DialogTitle>
          <DialogDescription>
            {hasFailed
              ? t("velkor_fan.departure.failed")
              : t(
                  "velkor_fan.departure.description",
                  "Tu último cambio en esta pestaña aún no se confirmó al equipo. Si esperas un momento, se guarda automáticamente. Si continúas igual, el guardado seguirá en segundo plano — pero si la conexión falla, el cambio podría perderse sin aviso.",
                )}
          </DialogDescription>
        </DialogHeader>
        <Button className="w-full" onClick={onWait}>
          {hasFailed
            ? t("velkor_fan.departure.stay")
            : t("velkor_fan.departure.wait", "Esperar y volver")}
        </Button>
        <Button variant="outline" className="w-full" onClick={onContinue}>
          {t("velkor_fan.departure.continue_anyway", "Continuar igual")}
        </Button>
      </DialogContent>
    </Dialog>
  )
}
