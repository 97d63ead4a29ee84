import type { LucideIcon } from "lucide-react"
import { useTranslation } from "@/i18n"
import { EmptyState } from "../feedback/States"
import { PageHeader } from "./PageHeader"

/** A screen that has its place in the app, but isn't part of this version. */
export function UnavailablePage({ title, icon: Icon }: { title: string; icon: LucideIcon }) {
  const { t } = useTranslation()
  return (
    <div className="mx-auto flex min-h-full w-full max-w-7xl flex-col p-4 sm:p-6">
      <PageHeader title={title} />
      <EmptyState
        className="flex-1"
        icon={<Icon aria-hidden="true" />}
        title={t("common.not_in_this_version", "Not available in this version of the app")}
      />
    </div>
  )
}
