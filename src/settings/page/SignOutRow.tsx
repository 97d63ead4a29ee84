import { LogOut, UserRound } from "lucide-react"
import { useState } from "react"
import { useAuthStore } from "@/core/session"
import { Button, ConfirmDialog, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"

async function signOut() {
  if (!(await useAuthStore.getState().logoutGlobal())) throw new Error("sign-out-refused")
}

export function SignOutRow() {
  const { t } = useTranslation()
  const [isAsking, setAsking] = useState(false)
  const user = useAuthStore((state) => state.user)
  const action = t("nav.logout", "Log Out")

  return (
    <OptionRow
      icon={<UserRound />}
      title={user?.name || user?.email || ""}
      description={user?.name ? user.email : undefined}
    >
      <Button variant="destructive" className="w-full sm:w-auto" onClick={() => setAsking(true)}>
        <LogOut aria-hidden />
        {action}
      </Button>
      <ConfirmDialog
        open={isAsking}
        onOpenChange={setAsking}
        title={action}
        description={user?.email}
        confirmLabel={action}
        cancelLabel={t("common.back", "Back")}
        destructive
        onConfirm={signOut}
        failureText={t("common.logout_error", "No se pudo cerrar la sesión. Intentá de nuevo.")}
      />
    </OptionRow>
  )
}
