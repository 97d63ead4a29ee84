import { Link2 } from "lucide-react"
import type { DeviceRecord } from "@/core/deviceApi"
import { readOf } from "@/core/reads"
import { useEntityTags } from "@/core/tags"
import { AssignedTags, ConnectionSection, ConnectionsButton } from "@/devices/sheets"
import { useTranslation } from "@/i18n"

interface AreaConnectionsProps {
  roomId: string
  /** Null while nobody knows the devices of the area. */
  devices: readonly DeviceRecord[] | null
}

export function AreaConnectionsButton({
  roomLabel,
  ...content
}: AreaConnectionsProps & { roomLabel: string }) {
  return (
    <ConnectionsButton
      entity={roomLabel}
      icon={Link2}
      testId="area-connections-icon"
      sheetTestId="area-connections-sheet"
    >
      <AreaConnections {...content} />
    </ConnectionsButton>
  )
}

function AreaConnections({ roomId, devices }: AreaConnectionsProps) {
  const { t } = useTranslation()
  const tags = readOf(useEntityTags("room", roomId), (answer) => answer.tags.length === 0)
  return (
    <>
      <AssignedTags
        testId="area-connections-assigned"
        tags={tags}
        emptyText={t("tags.connections.assignedEmpty", "No está asignada a ningún grupo.")}
      />
      <ConnectionSection
        testId="area-connections-members"
        title={t("tags.connections.areaMembers", "Lo que agrupa")}
      >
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
      </ConnectionSection>
    </>
  )
}
