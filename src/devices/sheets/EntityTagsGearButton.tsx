import { SlidersHorizontal } from "lucide-react"
import { useState } from "react"
import type { TagEntityType } from "@/core/tags"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ConnectTagsSheet } from "./ConnectTagsSheet"

interface EntityTagsGearButtonProps {
  entityType: TagEntityType
  entityId: string
  entityLabel: string
}

export function EntityTagsGearButton(props: EntityTagsGearButtonProps) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  return (
    <>
      <Button
        variant="ghost"
        size="icon"
        data-testid="entity-tags-gear"
        aria-label={t("tags.connect.gearLabel", "Conectar a grupos")}
        onClick={() => setOpen(true)}
      >
        <SlidersHorizontal />
      </Button>
      {open && <ConnectTagsSheet {...props} open onClose={() => setOpen(false)} />}
    </>
  )
}
