import { useTranslation } from "@/i18n"
import type { TeamPayload } from "@/organizer/team/sync"
import { formatTeamField, type TeamField } from "./model/fields"

interface TeamFieldListProps {
  fields: readonly TeamField[]
  payload: TeamPayload | null
  testId?: string
}

export function TeamFieldList({ fields, payload, testId }: TeamFieldListProps) {
  const { t, i18n } = useTranslation()
  return (
    <dl data-testid={testId} className="grid gap-2 text-sm">
      {fields.map((field) => (
        <div key={field.key}>
          <dt className="text-xs text-muted-foreground">
            {t(`organizer.team.field_${field.key}`)}
          </dt>
          <dd className="whitespace-pre-line wrap-anywhere">
            {formatTeamField(t, field, payload, i18n.language)}
          </dd>
        </div>
      ))}
    </dl>
  )
}
