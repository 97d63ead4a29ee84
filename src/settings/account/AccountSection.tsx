import { useFailureText } from "@/core/http"
import { useUnsaved } from "@/core/navigation"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { Button, ErrorState, Input, Label, Notice, OptionCard, Spinner } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import type { ProfileIdentity, UserProfile } from "./profileApi"
import { SignOutButton } from "./SignOutButton"
import { useUserProfile } from "./useUserProfile"

export function AccountSection() {
  const { t } = useTranslation()
  const user = useAuthStore((state) => state.user)
  return (
    <OptionCard title={t("settings.sections.profile", "Profile")}>
      {user && <Profile key={ownerKeyOfUser(user)} identity={user} />}
      <SignOutButton />
    </OptionCard>
  )
}

function Profile({ identity }: { identity: ProfileIdentity }) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const account = useUserProfile(identity)
  const { read } = account

  if (read.kind === "failed") {
    return (
      <ErrorState
        title={t("settings.profile_load_error", "Unable to load your profile.")}
        description={failureText(read.error, "") || undefined}
        onRetry={read.retry}
        retryLabel={t("settings.profile_retry", "Retry")}
      />
    )
  }
  if (read.kind !== "known") {
    return (
      <p role="status" className="flex items-center gap-3 p-6 text-sm text-muted-foreground">
        <Spinner />
        {t("settings.profile_loading", "Loading profile…")}
      </p>
    )
  }
  return (
    <>
      {read.outdated && (
        <div className="p-card">
          <Notice action={{ label: t("settings.profile_retry", "Retry"), run: read.retry }}>
            {t("common.outdated")}
          </Notice>
        </div>
      )}
      <NameForm account={account} />
      <Details profile={read.data} />
    </>
  )
}

function NameForm({ account }: { account: ReturnType<typeof useUserProfile> }) {
  const { t } = useTranslation()
  const { name, nameError, canSave, saving, setDraftName, save } = account
  useUnsaved(canSave || saving.isPending)
  return (
    <form
      className="flex flex-col gap-2 p-card"
      onSubmit={(event) => {
        event.preventDefault()
        save()
      }}
    >
      <Label htmlFor="profile-name">{t("settings.profile_name", "Name")}</Label>
      <div className="flex flex-col gap-3 sm:flex-row sm:flex-wrap sm:items-center">
        <Input
          id="profile-name"
          className="min-h-11 sm:w-auto sm:min-w-0 sm:flex-1 sm:basis-48"
          autoComplete="name"
          value={name}
          disabled={saving.isPending}
          aria-invalid={nameError ? true : undefined}
          aria-describedby="profile-name-help"
          onChange={(event) => setDraftName(event.target.value)}
        />
        <Button type="submit" disabled={!canSave}>
          {saving.isPending && <Spinner className="size-4 text-current" />}
          {saving.isPending
            ? t("settings.profile_saving", "Saving…")
            : t("settings.profile_save", "Save name")}
        </Button>
      </div>
      <p id="profile-name-help" className="text-sm text-muted-foreground">
        {t("settings.profile_name_help", "Use the name you want displayed across the app.")}
      </p>
      {nameError && (
        <p role="alert" className="text-sm text-destructive">
          {t(`settings.${nameError}`)}
        </p>
      )}
      <SaveOutcome account={account} />
    </form>
  )
}

function SaveOutcome({ account }: { account: ReturnType<typeof useUserProfile> }) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const { saving, canSave, save } = account
  if (saving.isSuccess) {
    return (
      <p role="status" className="text-sm text-muted-foreground">
        {t("settings.profile_name_saved", "Name updated.")}
      </p>
    )
  }
  if (!saving.isError) return null
  return (
    <p role="alert" className="flex flex-wrap items-center gap-x-1 text-sm text-destructive">
      {failureText(
        saving.error,
        t("settings.profile_name_error", "Unable to update your name. Try again."),
      )}
      <Button variant="link" size="sm" disabled={!canSave} onClick={save}>
        {t("settings.profile_retry", "Retry")}
      </Button>
    </p>
  )
}

function Details({ profile }: { profile: UserProfile }) {
  const { t } = useTranslation()
  const details = [
    [t("settings.profile_email", "Email"), profile.email],
    [t("settings.profile_role", "Role"), t(`settings.profile_role_${profile.role}`, profile.role)],
    [
      t("settings.profile_member_since", "Member since"),
      writtenDate(profile.created_at, { dateStyle: "medium" }) || "—",
    ],
  ]
  return (
    <dl data-testid="profile-details" className="flex flex-wrap gap-x-6 gap-y-3 p-card text-sm">
      {details.map(([name, value]) => (
        <div key={name} className="max-w-full grow">
          <dt className="text-muted-foreground">{name}</dt>
          <dd className="mt-0.5 font-medium wrap-anywhere">{value}</dd>
        </div>
      ))}
    </dl>
  )
}
