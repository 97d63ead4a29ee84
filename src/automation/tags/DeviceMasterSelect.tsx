import { useQuery } from "@tanstack/react-query"
import { useId } from "react"
import { deviceListQuery } from "@/core/deviceApi"
import type { TagDeviceConfig } from "@/core/tags"
import {
  Label,
  Notice,
  SELECT_NONE_VALUE,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from "@/core/ui"
import { useTranslation } from "@/i18n"

interface DeviceMasterSelectProps {
  value: TagDeviceConfig
  onChange: (value: TagDeviceConfig) => void
}

export function DeviceMasterSelect({ value, onChange }: DeviceMasterSelectProps) {
  const { t } = useTranslation()
  const labelId = useId()
  const devices = useQuery(deviceListQuery)
  const offered = (devices.data ?? []).flatMap(({ id, name, device_id }) =>
    id ? [{ id, name: name || device_id || id }] : [],
  )
  const master = value.master_device_id
  // A master that is gone from the list, or whose list couldn't be read, is still the master.
  const isListed = !master || offered.some(({ id }) => id === master)

  return (
    <div data-testid="device-master-config" className="space-y-2">
      <Label id={labelId}>{t("tags.device_master.label", "Device master")}</Label>
      <Select
        value={master ?? SELECT_NONE_VALUE}
        onValueChange={(chosen) =>
          onChange({ master_device_id: chosen === SELECT_NONE_VALUE ? null : chosen })
        }
      >
        <SelectTrigger data-testid="device-master-select" aria-labelledby={labelId}>
          <SelectValue
            placeholder={t("tags.device_master.placeholder", "Elegí el device master")}
          />
        </SelectTrigger>
        <SelectContent>
          <SelectItem value={SELECT_NONE_VALUE}>
            {t("tags.device_master.none", "Sin master")}
          </SelectItem>
          {offered.map(({ id, name }) => (
            <SelectItem key={id} value={id}>
              {name}
            </SelectItem>
          ))}
          {!isListed && (
            <SelectItem value={master}>
              {t("tags.entity.device")} · {master.slice(0, 8)}
            </SelectItem>
          )}
        </SelectContent>
      </Select>
      {devices.isError && (
        <Notice
          role="alert"
          action={{ label: t("common.try_again"), run: () => devices.refetch() }}
        >
          {t("inventory.load_error")}
        </Notice>
      )}
    </div>
  )
}
