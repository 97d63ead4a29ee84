import { useId } from "react"
import { Link } from "react-router"
import { type TagRecord, useConnectableMasters } from "@/core/tags"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { NOTIFY_TAG_CATEGORY } from "./model/trigger"

export type NotifyGroup = Pick<TagRecord, "tag_id" | "slug">

interface NotifyGroupPickerProps {
  value: string | null
  /** Nothing while they aren't known. */
  options: readonly NotifyGroup[] | undefined
  onChange: (slug: string | null) => void
  disabled?: boolean
  testId?: string
}

export function useNotifyGroups(deviceId: string): NotifyGroup[] | undefined {
  const { data } = useConnectableMasters("device", deviceId)
  return data?.filter((tag) => tag.category === NOTIFY_TAG_CATEGORY)
}

export function NotifyGroupPicker(props: NotifyGroupPickerProps) {
  const { value, options, onChange, disabled, testId = "master-picker" } = props
  const { t } = useTranslation()
  const id = useId()
  // A group that can't be joined any more is still the one that gets the notices.
  const isListed = !value || options?.some((option) => option.slug === value)
  return (
    <div className="flex min-h-11 flex-wrap items-center justify-between gap-x-3">
      <label htmlFor={id} className="shrink-0 text-sm font-medium">
        {t("alarms.notify_to", "Avisar a")}
      </label>
      <select
        id={id}
        value={value ?? ""}
        disabled={disabled}
        onChange={(event) => onChange(event.target.value || null)}
        data-testid={testId}
        className="min-h-11 max-w-56 min-w-0 flex-1 basis-40 truncate rounded-md border border-input bg-background px-3 text-sm disabled:opacity-50"
      >
        <option value="">{t("triggers.no_tag", "— sin tag —")}</option>
        {!isListed && <option value={value}>{value}</option>}
        {options?.map((option) => (
          <option key={option.tag_id} value={option.slug}>
            {option.slug}
          </option>
        ))}
      </select>
      {!value && options?.length === 0 && (
        <Button asChild variant="link" className="px-0">
          <Link to="/settings?section=notifications">
            {t("settings.notification_alerts.create", "Crear aviso")}
          </Link>
        </Button>
      )}
    </div>
  )
}
