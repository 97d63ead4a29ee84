/*
 * Shows which groups a device belongs to and which groups it is the master of, in a sheet behind
 * an icon button. Both lists are separate reads, so one can be shown while the other is still
 * loading or has failed. From here a second sheet can be opened to connect the device to groups.
 */
import { Link } from "lucide-react"
import { useState } from "react"
import { ReadView, readOf } from "@/core/reads"
import { TagBadge, TagMasterMembersList, useEntityTags, useMasterOf } from "@/core/tags"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AssignedTags, ConnectionSection, ConnectionsButton } from "./Connections"
import { ConnectTagsSheet } from "./ConnectTagsSheet"

/**
 * deviceId may be empty for a device that the service doesn't know; both lists then show their
 * empty text and the connect button is left out.
 */
interface DeviceConnectionsButtonProps {
  deviceId: string
  deviceLabel: string
}

export function DeviceConnectionsButton({ deviceId, deviceLabel }: DeviceConnectionsButtonProps) {
  return (
    <ConnectionsButton
      entity={deviceLabel}
      icon={Link}
      testId="device-connections-icon"
      sheetTestId="device-connections-sheet"
    >
      <DeviceConnections deviceId={deviceId} deviceLabel={deviceLabel} />
    </ConnectionsButton>
  )
}

/** Nothing is connected to a device that the service has no id for. */
const NONE = { kind: "none" } as const

function DeviceConnections({ deviceId, deviceLabel }: DeviceConnectionsButtonProps) {
  const { t } = useTranslation()
  // The second sheet is mounted only while this is true, so its reads don't start before someone
  // asks for it and its state is gone after closing.
  const [isConnecting, setConnecting] = useState(false)
  // The answer is an object around the list, so readOf is told how to recognise an empty one;
  // without this test an answer with no tags would not lead to the empty text.
  const tags = readOf(useEntityTags("device", deviceId), (answer) => answer.tags.length === 0)
  // Both hooks are called even without an id, as hooks can't be conditional; the choice of NONE is
  // made below, where the reads are used.
  const masters = readOf(useMasterOf(deviceId))
  return (
    <>
      <AssignedTags
        testId="connections-assigned"
        tags={deviceId ? tags : NONE}
        emptyText={t("tags.connections.assignedEmpty", "No está asignado a ningún grupo.")}
      />
      {deviceId && (
        <Button
          variant="outline"
          className="w-full"
          data-testid="connections-connect"
          onClick={() => setConnecting(true)}
        >
          {t("tags.connect.gearLabel", "Conectar a grupos")}
        </Button>
      )}
      {isConnecting && (
        <ConnectTagsSheet
          open
          entityType="device"
          entityId={deviceId}
          entityLabel={deviceLabel}
          onClose={() => setConnecting(false)}
        />
      )}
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
    </>
  )
}
