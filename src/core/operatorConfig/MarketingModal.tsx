import { useEffect } from "react"
import { kvStorage } from "@/core/storage"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { isModalDue, type MarketingSlot } from "./model/timing"
import { useBrandingOwnerStore, useMarketingUiStore } from "./store"

const LAST_SHOWN_KEY = "caldrimo-marketing-modal-last"

function shouldShowMarketingModal(slot: MarketingSlot | undefined): boolean {
  return isModalDue(slot, Number(kvStorage.getRaw(LAST_SHOWN_KEY) ?? 0), Date.now())
}

function markMarketingModalShown(): void {
  kvStorage.setRaw(LAST_SHOWN_KEY, String(Date.now()))
}

export function MarketingModal() {
  const { t } = useTranslation()
  const slot = useBrandingOwnerStore((state) => state.branding.marketing?.slots?.modal_low_freq)
  const { isModalOpen, setModalOpen } = useMarketingUiStore()

  useEffect(() => {
    if (!shouldShowMarketingModal(slot)) return
    markMarketingModalShown()
    setModalOpen(true)
  }, [slot, setModalOpen])

  if (!slot?.enabled) return null
  return (
    <Dialog open={isModalOpen} onOpenChange={setModalOpen}>
      <DialogContent data-testid="marketing-modal">
        <DialogHeader>
          <DialogTitle>{slot.title}</DialogTitle>
          <DialogDescription>{slot.body}</DialogDescription>
        </DialogHeader>
        <DialogFooter>
          <Button variant="ghost" onClick={() => setModalOpen(false)}>
            {t("marketing.close", "Close")}
          </Button>
          <Button onClick={() => setModalOpen(false)}>
            {slot.cta_text || t("marketing.continue", "Continue")}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
