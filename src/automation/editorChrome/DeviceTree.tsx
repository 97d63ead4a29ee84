import { ArrowDownLeft, ArrowUpRight, ChevronDown, ChevronRight, Cpu } from "lucide-react"
import { useState } from "react"
import { type EntityGroup, entityCount, groupEntities } from "@/automation/entities"
import type { LogicCatalogDevice, LogicCatalogEntity } from "@/automation/flows"
import { cn } from "@/core/ui"
import { type Translate, useTranslation } from "@/i18n"

interface DeviceTreeProps {
  devices: readonly LogicCatalogDevice[]
  onAdd: (device: LogicCatalogDevice, entity: LogicCatalogEntity) => void
}

export function DeviceTree({ devices, onAdd }: DeviceTreeProps) {
  return (
    <ul data-testid="logic-devices-list" className="space-y-3">
      {devices.map((device) => (
        <DeviceCard
          key={device.device_id}
          device={device}
          onAdd={(entity) => onAdd(device, entity)}
        />
      ))}
    </ul>
  )
}

interface DeviceCardProps {
  device: LogicCatalogDevice
  onAdd: (entity: LogicCatalogEntity) => void
}

function DeviceCard({ device, onAdd }: DeviceCardProps) {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(true)
  const { device_id: id, entities } = device
  return (
    <li className="rounded-xl border">
      <button
        type="button"
        data-testid={`logic-device-${id}`}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-11 w-full items-center gap-2 px-2 text-left text-sm"
      >
        <Chevron isOpen={isOpen} />
        <Cpu aria-hidden="true" className="size-4 shrink-0 text-muted-foreground" />
        <span className="min-w-0 flex-1 truncate font-medium">{device.name}</span>
        <Count value={entities.length} />
        <span
          role="img"
          aria-label={device.online ? t("velkor_fan.online") : t("velkor_fan.offline")}
          className={cn(
            "mr-1 size-2 shrink-0 rounded-full",
            device.online ? "bg-leaf" : "bg-muted-foreground",
          )}
        />
      </button>
      {isOpen && entities.length === 0 && (
        <p className="px-3 pb-3 text-sm text-muted-foreground">{t("logic.device_no_entities")}</p>
      )}
      {isOpen &&
        groupEntities(entities).map((group) => (
          <GroupRow key={group.id} group={group} deviceId={id} depth={0} onAdd={onAdd} />
        ))}
    </li>
  )
}

const GROUP_LABELS = new Map([
  ["sensors", "Sensores"],
  ["relays", "Relés"],
  ["analog", "0-10V"],
  ["setpoints", "Setpoints"],
  ["co2", "CO₂"],
  ["fan", "Fan"],
  ["light", "Luz"],
  ["alarms", "Alarmas"],
  ["exits", "Salidas"],
  ["avanzados", "Avanzados"],
])

function groupLabel(id: string, t: Translate): string {
  if (/^e\d+$/.test(id)) return `${t("logic.exit", "Salida")} ${id.slice(1)}`
  return t(`logic.cat_${id}`, GROUP_LABELS.get(id) ?? id)
}

const indent = (depth: number) => ({ paddingLeft: `${0.5 + depth * 0.85}rem` })

interface GroupRowProps {
  group: EntityGroup
  deviceId: string
  depth: number
  onAdd: (entity: LogicCatalogEntity) => void
}

function GroupRow({ group, deviceId, depth, onAdd }: GroupRowProps) {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <button
        type="button"
        data-testid={`logic-group-${deviceId}-${group.id}`}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        style={indent(depth)}
        className="flex min-h-11 w-full items-center gap-2 pr-3 text-left text-sm"
      >
        <Chevron isOpen={isOpen} />
        <span className="min-w-0 flex-1 truncate">{groupLabel(group.id, t)}</span>
        <Count value={entityCount(group)} />
      </button>
      {isOpen &&
        group.entities.map((entity) => (
          <button
            key={entity.key}
            type="button"
            data-testid={`logic-entity-${deviceId}-${entity.key}`}
            onClick={() => onAdd(entity)}
            style={indent(depth + 1)}
            className={cn(
              "flex min-h-11 w-full items-center gap-2 pr-3 text-left text-sm hover:bg-accent",
              !entity.enabled && "opacity-40",
            )}
          >
            {entity.node_type.startsWith("input") ? (
              <ArrowUpRight aria-hidden="true" className="size-4 shrink-0 text-metric-humidity" />
            ) : (
              <ArrowDownLeft aria-hidden="true" className="size-4 shrink-0 text-warn" />
            )}
            <span className="min-w-0 truncate">{entity.label}</span>
          </button>
        ))}
      {isOpen &&
        group.subgroups.map((inner) => (
          <GroupRow
            key={inner.id}
            group={inner}
            deviceId={deviceId}
            depth={depth + 1}
            onAdd={onAdd}
          />
        ))}
    </>
  )
}

function Chevron({ isOpen }: { isOpen: boolean }) {
  const Icon = isOpen ? ChevronDown : ChevronRight
  return <Icon aria-hidden="true" className="size-4 shrink-0 text-muted-foreground" />
}

function Count({ value }: { value: number }) {
  return <span className="text-xs text-muted-foreground tabular">{value}</span>
}
