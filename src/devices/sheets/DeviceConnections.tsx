import { Link } from "lucide-react"
import { type ReactNode, useId } from "react"
import { TagBadge } from "@/assistant/tagBadge"
import { ReadView, readOf } from "@/core/reads"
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
  children: ReactNode
}

function ConnectionSection({ testId, title, children }: ConnectionSectionProps) {
  const id = useId()
  return (
    <section data-testid={testId} aria-labelledby={id} className="space-y-3">
      <h3 id={id} className="text-xs font-semibold tracking-wide text-muted-foreground uppercase">
        {title}
      </h3>
      {children}
    </section>
  )
}

/** Nothing is connected to a device that the service has no id for. */
const NONE = { kind: "none" } as const

function DeviceConnectionsPanel({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const tags = readOf(useEntityTags("device", deviceId), (answer) => answer.tags.length === 0)
  const masters = readOf(useMasterOf(deviceId))
  return (
    <div className="space-y-6">
      <ConnectionSection
        testId="connections-assigned"
        title={t("tags.connections.assignedTo", "Asignado a")}
      >
        <ReadView
          inline
          read={deviceId ? tags : NONE}
          empty={
            <p data-testid="connections-assigned-empty" className="text-sm">
              {t("tags.connections.assignedEmpty", "No está asignado a ningún grupo.")}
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
      </ConnectionSection>
      <ConnectionSection
        testId="connections-master-of"
        title={t("tags.connections.masterOf", "Soy master de")}
      >
        <ReadView
          inline
          read={deviceId ? masters : NONE}
          empty={
            <p data-testid="connections-master-of-empty" className="text-sm">
              {t("tags.connections.masterEmpty", "No es master de ningún device.")}
            </p>
          }
        >
          {(list) => (
            <ul className="space-y-4">
              {list.map((tag) => (
                <li key={tag.tag_id} className="space-y-2">
                  <TagBadge tag={tag} />
                  <TagMasterMembersList tagId={tag.tag_id} />
                </li>
              ))}
            </ul>
          )}
        </ReadView>
      </ConnectionSection>
    </div>
  )
}
