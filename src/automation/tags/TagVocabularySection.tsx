import { useAuthStore } from "@/core/session"
import { AdminsOnly } from "./AdminsOnly"
import { TagGroupsList } from "./TagGroupsList"

const EXCLUDED = ["notificacion"] as const

/** Every group but the alerts, which are managed among the notification settings. */
export function TagVocabularySection() {
  const isAdmin = useAuthStore((state) => state.user?.role === "admin")
  if (!isAdmin) return <AdminsOnly testId="tag-vocabulary-section-forbidden" />
  return <TagGroupsList excludeCategories={EXCLUDED} />
}
