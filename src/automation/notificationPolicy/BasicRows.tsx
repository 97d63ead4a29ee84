import { useEffect } from "react"
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
  Switch,
  TagNotifSection,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ClampedIntegerInput } from "./ClampedIntegerInput"
import {
  shownLevel,
  TAG_NOTIF_CHANNEL_LABELS,
  TAG_NOTIF_CHANNELS,
  TAG_NOTIF_LEVEL_LABELS,
  TAG_NOTIF_LEVELS,
  type TagNotifChannel,
  type TagNotifLevel,
  toggleChannel,
} from "./model/policy"
import type { PolicyProps } from "./NotificationConfigBox"
import { Hint, useOnOff } from "./rowParts"

export function ActiveRow({ value, onChange }: PolicyProps) {
  const { t } = useTranslation()
  const onOff = useOnOff()
  const label = t("tags.notif.active", "Activo")
  return (
    <TagNotifSection id="active" label={label} status={onOff(value.active)}>
      <div className="flex items-center justify-between gap-4">
        <Hint>{t("tags.notif.active_hint", "Si lo apagás, este grupo no notifica.")}</Hint>
        <Switch
          data-testid="notif-active-switch"
          aria-label={label}
          checked={value.active}
          onCheckedChange={(active) => onChange({ ...value, active })}
        />
      </div>
    </TagNotifSection>
  )
}

export function LevelRow({ value, onChange }: PolicyProps) {
  const { t } = useTranslation()
  const level = shownLevel(value.level)
  const label = t("tags.notif.level", "Nivel")
  const nameOf = (id: TagNotifLevel) => t(`tags.notif.level_${id}`, TAG_NOTIF_LEVEL_LABELS[id])

  useEffect(() => {
    if (value.level !== level) onChange({ ...value, level })
  }, [value, level, onChange])

  return (
    <TagNotifSection id="level" label={label} status={nameOf(level)}>
      <Select
        value={level}
        onValueChange={(chosen: TagNotifLevel) => onChange({ ...value, level: chosen })}
      >
        <SelectTrigger data-testid="notif-level-select" aria-label={label}>
          <SelectValue />
        </SelectTrigger>
        <SelectContent>
          {TAG_NOTIF_LEVELS.map((id) => (
            <SelectItem key={id} value={id}>
              {nameOf(id)}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
      <Hint>{t("tags.notif.level_hint")}</Hint>
    </TagNotifSection>
  )
}

export function ChannelsRow({ value, onChange }: PolicyProps) {
  const { t } = useTranslation()
  const nameOf = (id: TagNotifChannel) =>
    t(`tags.notif.channel_${id}`, TAG_NOTIF_CHANNEL_LABELS[id])
  const status = value.channels.map(nameOf).join(" + ") || t("tags.notif.channel_none", "—")

  return (
    <TagNotifSection id="channels" label={t("tags.notif.channels", "Dónde llega")} status={status}>
      {TAG_NOTIF_CHANNELS.map((id) => (
        <label key={id} className="flex min-h-11 items-center gap-3 text-sm">
          <input
            type="checkbox"
            data-testid={`notif-channel-${id}`}
            className="size-5 accent-primary"
            checked={value.channels.includes(id)}
            onChange={() => onChange({ ...value, channels: toggleChannel(value.channels, id) })}
          />
          {nameOf(id)}
        </label>
      ))}
    </TagNotifSection>
  )
}

export function DelayRow({ value, onChange }: PolicyProps) {
  const { t } = useTranslation()
  const label = t("tags.notif.delay", "Retardo de activación")
  const unit = t("tags.notif.delay_unit", "segundos")
  return (
    <TagNotifSection id="delay" label={label} status={`${value.delay_seconds} ${unit}`}>
      <p className="flex items-center gap-2 text-sm">
        <ClampedIntegerInput
          data-testid="notif-delay-input"
          aria-label={label}
          value={value.delay_seconds}
          min={0}
          max={600}
          onCommit={(delay_seconds) => onChange({ ...value, delay_seconds })}
        />
        {unit}
      </p>
      <Hint>{t("tags.notif.delay_hint")}</Hint>
    </TagNotifSection>
  )
}
