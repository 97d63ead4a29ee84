import { Link2 } from "lucide-react"
import { TagBadge } from "@/assistant/tagBadge"
import type { DeviceRecord } from "@/core/deviceApi"
import { ReadView, readOf } from "@/core/reads"
import { useEntityTags } from "@/core/tags"
import { Button, Dialog, DialogTitle, DialogTrigger, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface AreaConnectionsContentProps {
  roomId: string
  /** Null while nobody knows the devices of the area. */
  devices: readonly DeviceRecord[] | null
}

export function AreaConnectionsButton({
  roomLabel,
  ...content
}: AreaConnectionsContentProps & { roomLabel: string }) {
  const { t } = useTranslation()
  const label = t("tags.connections.iconLabel", "Ver conexiones")
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          aria-label={label}
          title={label}
          data-testid="area-connections-icon"
        >
          <Link2 aria-hidden />
        </Button>
      </DialogTrigger>
      <SheetContent
        data-testid="area-connections-sheet"
        aria-describedby={undefined}
        className="max-h-[80dvh]"
      >
        <DialogTitle className="pr-8 leading-snug">
          {t("tags.connections.title", "Conexiones de {{entity}}", { entity: roomLabel })}
        </DialogTitle>
        <AreaConnectionsContent {...content} />
      </SheetContent>
    </Dialog>
  )
}

function AreaConnectionsContent({ roomId, devices }: AreaConnectionsContentProps) {
  const { t } = useTranslation()
  const tags = readOf(useEntityTags("room", roomId), (answer) => answer.tags.length === 0)
  return (
    <>
      <section data-testid="area-connections-assigned" className="grid gap-2">
        <h3 className="text-label text-muted-foreground">
          {t("tags.connections.assignedTo", "Asignado a")}
        </h3>
        <ReadView
          inline
          read={tags}
          empty={
            <p data-testid="area-connections-assigned-empty" className="text-sm">
              {t("tags.connections.assignedEmpty", "No está asignada a ningún grupo.")}
            </p>
          }
        >
          {(answer) => (
            <div className="flex flex-wrap gap-2">
              {answer.tags.map((tag) => (
                <TagBadge key={tag.tag_id} tag={tag} />
              ))}
            </div>
          )}
        </ReadView>
      </section>
      <section data-testid="area-connections-members" className="grid gap-2">
        <h3 className="text-label text-muted-foreground">
          {t("tags.connections.areaMembers", "Lo que agrupa")}
        </h3>
        {devices === null ? (
          <p className="text-sm">{t("common.read_failed")}</p>
        ) : devices.length === 0 ? (
          <p data-testid="area-connections-members-empty" className="text-sm">
            {t("tags.connections.areaMembersEmpty", "No agrupa ningún dispositivo.")}
          </p>
        ) : (
          <ul data-testid="area-connections-members-list" className="divide-y rounded-2xl border">
            {devices.map((device) => (
              <li key={device.device_id} className="px-4 py-3 text-sm">
                {device.name}
              </li>
            ))}
          </ul>
        )}
      </section>
    </>
  )
}
