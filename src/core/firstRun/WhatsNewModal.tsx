import { Sparkles } from "lucide-react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { GateDialog, GateTitle } from "./GateDialog"
import { useFirstRunStore } from "./store"
import { whatsNewNotes } from "./whatsNewNotes"

type WhatsNewModalProps = { version: string; onClose: () => void }

export function WhatsNewModal({ version, onClose }: WhatsNewModalProps) {
  const { t } = useTranslation()
  const setLastSeenVersion = useFirstRunStore((record) => record.setLastSeenVersion)
  return (
    <GateDialog>
      <GateTitle>
        <Sparkles className="size-5 text-leaf" aria-hidden="true" />
        {t("welcome.whatsnew_title", "Novedades en v{{version}}", { version })}
      </GateTitle>
      <ul className="list-disc space-y-2 pl-5 text-sm marker:text-leaf">
        {whatsNewNotes(version).map((note) => (
          <li key={note}>{note}</li>
        ))}
      </ul>
      <Button
        size="lg"
        onClick={() => {
          setLastSeenVersion(version)
          onClose()
        }}
      >
        {t("welcome.whatsnew_got_it", "Entendido")}
      </Button>
    </GateDialog>
  )
}
