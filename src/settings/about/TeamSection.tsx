import { Clock, UserMinus, UserPlus, Users } from "lucide-react"
import { toast } from "sonner"
import { OptionCard, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"

/** Stands ready for the day when teams can be managed here; no host lists it yet. */
export function TeamSection() {
  const { t } = useTranslation()
  const announce = () => toast.info(t("settings.coming_soon", "Coming soon"))
  return (
    <OptionCard title={t("settings.sections.team", "Equipo")}>
      <p className="p-4 text-sm text-muted-foreground">
        {t("settings.team_no_members", "No team members")}
      </p>
      <OptionRow
        icon={<Users />}
        title={t("settings.team_list", "Member list")}
        description={t("settings.team_list_desc", "Viewer / Operator / Admin")}
      />
      <OptionRow
        icon={<UserPlus />}
        title={t("settings.team_invite", "Invite member")}
        onClick={announce}
      />
      <OptionRow
        icon={<UserMinus />}
        title={t("settings.team_revoke", "Revoke access")}
        onClick={announce}
      />
      <OptionRow
        icon={<Clock />}
        title={t("settings.team_activity", "Last activity")}
        description={t("settings.read_only", "Read only")}
      />
    </OptionCard>
  )
}
