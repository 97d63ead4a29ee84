/*
 * Puts together the local AI settings: authorization, the main switch, running work, the model
 * list, notes and dialogs. Authorization comes first, because its identity key feeds the
 * controller and its ready flag decides whether the stored preference counts. The resulting
 * effective setting goes to both the switch and the model list, so the two agree. Outside the
 * native runtime nothing is drawn.
 */
import { Cpu, ShieldCheck, TriangleAlert } from "lucide-react"
import { useId } from "react"
import { useLocalModelStore } from "@/assistant/onDevice/models"
import { useAiWorkLeaseStore } from "@/assistant/onDevice/workLease"
import { isNativeRuntime } from "@/core/platform"
import { usePreferencesStore } from "@/core/preferences"
import { Button, OptionCard, OptionRow, Switch } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { useActivation } from "./activation"
import { LocalAiAuthorizationCard } from "./LocalAiAuthorizationCard"
import { LocalAiDialogs } from "./LocalAiDialogs"
import { LocalModelVariantList } from "./LocalModelVariantList"
import { useLocalAiAuthorization } from "./useLocalAiAuthorization"
import { useLocalAiController } from "./useLocalAiController"

export function LocalAiSettingsSection() {
  return isNativeRuntime() ? <LocalAiSettings /> : null
}

/**
 * Kept apart from the runtime check so that none of these hooks run outside the native app,
 * without calling a hook conditionally.
 */
function LocalAiSettings() {
  const { t } = useTranslation()
  // The switch has no text of its own; this id lets it take the row's title as its accessible
  // name.
  const switchTitle = useId()
  const isEnabled = usePreferencesStore(({ localAiEnabled }) => localAiEnabled)
  const setEnabled = usePreferencesStore(({ setLocalAiEnabled }) => setLocalAiEnabled)
  // The two differ when the organization agrees but no variant suits the phone: the switch is then
  // locked, yet the note about the organization stays away.
  const { tenantAllowed, activationAvailable } = useActivation()
  const authorization = useLocalAiAuthorization(setEnabled)
  const controls = useLocalAiController(authorization.identityKey)
  // True for a transfer of whichever model. It locks the switch, so the setting can't be flipped
  // from here halfway through a download.
  const isTransferring = useLocalModelStore(({ status }) => status.active !== null)
  // The card is keyed by identity, so a change of user remounts it and closes a revoke question
  // opened for the previous one. It also stays while ready holds, so authorization can be
  // withdrawn even when activation is no longer available.
  const { identityKey, ready } = authorization
  // The preference may still be true while authorization is not ready; the switch then shows off
  // and the models count as disabled, with the stored value untouched by this line.
  const effectiveEnabled = isEnabled && ready

  return (
    <div data-testid="local-ai-section" className="flex flex-col gap-6">
      <OptionCard title={t("settings.local_ai.title")}>
        {identityKey && (activationAvailable || ready) && (
          <LocalAiAuthorizationCard key={identityKey} authorization={authorization} />
        )}
        <OptionRow
          icon={<Cpu />}
          inline
          titleId={switchTitle}
          title={t("settings.local_ai.toggle_title")}
          description={t("settings.local_ai.toggle_description")}
        >
          <Switch
            aria-labelledby={switchTitle}
            checked={effectiveEnabled}
            disabled={!activationAvailable || !ready || isTransferring}
            onCheckedChange={setEnabled}
          />
        </OptionRow>
        {!tenantAllowed && (
          <p className="flex items-center gap-2 p-4 text-sm">
            <TriangleAlert aria-hidden className="size-4 shrink-0 text-warn" />
            {t("settings.local_ai.tenant_unavailable")}
          </p>
        )}
        <ActiveWork />
      </OptionCard>
      <LocalModelVariantList
        controls={controls}
        tenantAllowed={tenantAllowed}
        effectiveEnabled={effectiveEnabled}
      />
      <LocalAiPrivacyNotes />
      <LocalAiDialogs controls={controls} />
    </div>
  )
}

/**
 * Tells which work holds the engine lease and disappears when there is none. The cancel button
 * appears only for work that brought a cancel function, and it goes through the store rather than
 * calling that function directly.
 */
function ActiveWork() {
  const { t } = useTranslation()
  const active = useAiWorkLeaseStore((leases) => leases.active)
  const cancelActive = useAiWorkLeaseStore((leases) => leases.cancelActive)
  if (!active) return null
  // The kind of work is translated first and then set into the busy sentence: "chat" is looked up
  // as settings.local_ai.work_types.chat.
  const type = t(tKey(`settings.local_ai.work_types.${active.type}`))
  return (
    <div role="status" className="flex flex-wrap items-center justify-between gap-3 p-4 text-sm">
      {t("settings.local_ai.busy", { type })}
      {active.cancel && (
        <Button variant="outline" onClick={() => void cancelActive()}>
          {t("settings.local_ai.actions.cancel_active")}
        </Button>
      )}
    </div>
  )
}

/**
 * Key endings below settings.local_ai, in display order. The const assertion keeps them literal,
 * so the joined keys stay exact types instead of plain strings.
 */
const NOTES = [
  "warnings.storage",
  "warnings.ram",
  "warnings.battery",
  "privacy.future_external",
  "privacy.no_silent_cloud",
] as const

function LocalAiPrivacyNotes() {
  const { t } = useTranslation()
  return (
    <OptionCard title={t("settings.local_ai.privacy.title")}>
      <p className="flex items-center gap-3 p-4 text-sm font-medium">
        <ShieldCheck aria-hidden className="size-5 shrink-0 text-leaf" />
        {t("settings.local_ai.privacy.local_only")}
      </p>
      <ul className="list-disc space-y-2 p-4 pl-8 text-sm text-muted-foreground">
        {NOTES.map((note) => (
          <li key={note}>{t(`settings.local_ai.${note}`)}</li>
        ))}
      </ul>
    </OptionCard>
  )
}
