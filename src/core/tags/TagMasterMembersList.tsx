import { useQuery } from "@tanstack/react-query"
import { type DeviceRecord, deviceListQuery } from "@/core/deviceApi"
import { readOf } from "@/core/reads"
import { Notice } from "@/core/ui"
import { type Translate, useTranslation } from "@/i18n"
import type { TagMember } from "./model/records"
import { useTagMembers } from "./queries"

function memberLabel(
  member: TagMember,
  devices: readonly DeviceRecord[] | undefined,
  t: Translate,
): string {
  const { entity_type: type, entity_id: id, entity_subref: subref } = member
  const device = devices?.find((known) => known.id === id || known.device_id === id)
  const name = type === "device" ? device?.name : undefined
  const label = name || `${t(`tags.entity.${type}`, type)} · ${String(id).slice(0, 8)}`
  return subref ? `${label} · ${subref}` : label
}

export function TagMasterMembersList({ tagId }: { tagId: string }) {
  const { t } = useTranslation()
  const members = readOf(useTagMembers(tagId))
  const devices = useQuery({ ...deviceListQuery, staleTime: 60_000 })

  if (members.kind === "unknown") {
    return (
      <p data-testid="master-members-loading" className="text-sm text-muted-foreground">
        {t("tags.loading")}
      </p>
    )
  }
  if (members.kind === "failed") {
    return (
      <Notice role="alert" action={{ label: t("common.try_again"), run: members.retry }}>
        {t("tags.error")}
      </Notice>
    )
  }
  if (members.kind === "none") {
    return (
      <p data-testid="master-members-empty" className="text-sm text-muted-foreground">
        {t("tags.members.empty")}
      </p>
    )
  }
  return (
    <ul data-testid="master-members" className="divide-y rounded-lg border">
      {members.data.map((member) => (
        <li
          key={`${member.entity_type}:${member.entity_id}:${member.entity_subref ?? ""}`}
          className="px-3 py-2 text-sm break-words"
        >
          {memberLabel(member, devices.data, t)}
        </li>
      ))}
    </ul>
  )
}
