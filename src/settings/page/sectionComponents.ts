import type { ComponentType } from "react"
import { LanReceiveSection } from "@/lancopy/receiveSection"
import { RedIvavSection } from "@/lancopy/sender"
import { AboutSection, TeamSection } from "@/settings/about"
import { AccountSection } from "@/settings/account"
import { BillingSection } from "@/settings/billing"
import { GeneralSection } from "@/settings/general"
import { LocalAiSettingsSection } from "@/settings/localAi"
import { NotificationsSection } from "@/settings/notifications"
import { PrivacySection } from "@/settings/privacy"
import { UpdatesSection } from "@/settings/updates"
import type { SettingsSectionId } from "./sections"

export const SETTINGS_SECTION_COMPONENTS: Record<SettingsSectionId | "team", ComponentType> = {
  account: AccountSection,
  general: GeneralSection,
  notifications: NotificationsSection,
  billing: BillingSection,
  "local-ai": LocalAiSettingsSection,
  privacy: PrivacySection,
  "lan-sync": RedIvavSection,
  "lan-receive": LanReceiveSection,
  updates: UpdatesSection,
  about: AboutSection,
  team: TeamSection,
}
