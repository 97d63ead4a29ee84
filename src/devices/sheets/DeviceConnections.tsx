import { Link } from "lucide-react"
import { type ReactNode, useId } from "react"
import { TagBadge } from "@/assistant/tagBadge"
import { TagMasterMembersList, useEntityTags, useMasterOf } from "@/core/tags"
import { Button, Dialog, DialogTitle, DialogTrigger, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface DeviceConnectionsButtonProps {
  deviceId: string
  deviceLabel: string
}

export function DeviceConnectionsButton({ deviceId, deviceLabel }: DeviceConnectionsButtonProps) {
  const { t } = useTranslation()
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          data-testid="device-connections-icon"
          aria-label={t("tags.connections.iconLabel", "Ver conexiones")}
        >
          <Link />
        </Button>
      </DialogTrigger>
      <SheetContent
        data-testid="device-connections-sheet"
        aria-describedby={undefined}
        className="max-h-[80dvh]"
      >
        <DialogTitle className="pr-8 leading-snug">
          {t("tags.connections.title", "Conexiones de {{entity}}", { entity: deviceLabel })}
        </DialogTitle>
        <DeviceConnectionsPanel deviceId={deviceId} />
      </SheetContent>
    </Dialog>
  )
}

interface ConnectionSectionProps {
  testId: string
  title: string
  /** Shown in place of the content while it is read or when there is none. */
  notice: { text: string; testId?: string } | null
  children: ReactNode
}

function ConnectionSection({ testId, title, notice, children }: ConnectionSectionProps) {
  const id = useId()
  return (
    <section data-testid={testId} aria-labelledby={id} className="space-y-3">
      <h3 id={id} className="text-xs font-semibold tracking-wide text-muted-foreground uppercase">
        {title}
      </h3>
      {notice ? (
        <p data-testid={notice.testId} className="text-sm">
          {notice.text}
        </p>
      ) : (
        children
      )}
    </section>
  )
}

function DeviceConnectionsPanel({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const assigned = useEntityTags("device", deviceId)
  const masterOf = useMasterOf(deviceId)
  const tags = assigned.data?.tags ?? []
  const masters = masterOf.data ?? []
  const notice = (isLoading: boolean, isEmpty: boolean, text: string, testId: string) => {
    if (isLoading) return { text: t("tags.loading", "Cargando…") }
    return isEmpty ? { text, testId } : null
  }

  return (
    <div className="space-y-6">
      <ConnectionSection
        testId="connections-assigned"
        title={t("tags.connections.assignedTo", "Asignado a")}
        notice={notice(
          assigned.isLoading,
          tags.length === 0,
          t("tags.connections.assignedEmpty", "No está asignado a ningún grupo."),
          "connections-assigned-empty",
        )}
      >
        <div className="flex flex-wrap gap-2">
          {tags.map((tag) => (
            <TagBadge key={tag.tag_id} tag={tag} />
          ))}
        </div>
      </ConnectionSection>
      <ConnectionSection
        testId="connections-master-of"
        title={t("tags.connections.masterOf", "Soy master de")}
        notice={notice(
          masterOf.isLoading,
          masters.length === 0,
          t("tags.connections.masterEmpty", "No es master de ningún device."),
          "connections-master-of-empty",
        )}
      >
        <ul className="space-y-4">
          {masters.map((tag) => (
            <li key={tag.tag_id} className="space-y-2">
              <TagBadge tag={tag} />
              <TagMasterMembersList tagId={tag.tag_id} />
            </li>
          ))}
        </ul>
      </ConnectionSection>
    </div>
  )
}
