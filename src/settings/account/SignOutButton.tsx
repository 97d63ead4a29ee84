import { LogOut } from "lucide-react"
import { useState } from "react"
import { hasNetwork } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import { Button, ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"

async function signOut() {
  if (!(await useAuthStore.getState().logoutGlobal())) throw new Error("sign-out-refused")
}

/** Drawn when it has failed, so that it tells what is the matter then. */
function SignOutFailure() {
  const { t } = useTranslation()
  return t(hasNetwork() ? "common.logout_error" : "common.offline")
}

export function SignOutButton() {
  const { t } = useTranslation()
  const [isAsking, setAsking] = useState(false)
  const email = useAuthStore((state) => state.user?.email)
  const action = t("nav.logout", "Log Out")

  return (
    <div className="p-4">
      <Button variant="destructive" className="w-full sm:w-auto" onClick={() => setAsking(true)}>
        <LogOut aria-hidden />
        {action}
      </Button>
      <ConfirmDialog
        open={isAsking}
        onOpenChange={setAsking}
        title={action}
        description={email}
        confirmLabel={action}
        cancelLabel={t("common.back", "Back")}
        destructive
        onConfirm={signOut}
        failureText={<SignOutFailure />}
      />
    </div>
  )
}
