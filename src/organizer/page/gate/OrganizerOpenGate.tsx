import { RotateCw } from "lucide-react"
import { type ReactNode, useState } from "react"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import {
  useOpenOrganizer,
  useOrganizerQuery,
  useOrganizerStatusStore,
} from "@/organizer/data/runtime"
import type { OrganizerStore } from "@/organizer/data/store"
import { LegacyTransition } from "./LegacyTransition"
import { OrganizerMessage } from "./OrganizerMessage"

interface OrganizerOpenGateProps {
  children: ReactNode
  onRetry: () => Promise<void>
}

/** Shows the organizer once it is open and its user has chosen what it starts with. */
export function OrganizerOpenGate({ children, onRetry }: OrganizerOpenGateProps) {
  const { t } = useTranslation()
  const status = useOrganizerStatusStore((store) => store.status)
  const choice = useOrganizerQuery(
    "legacy-choice",
    (store) => store.scopeState.legacyChoice(),
    null,
  )

  // Once shown, the page stays while the choice can't be read again: somebody may be writing on it.
  const store = useOpenOrganizer()
  const [started, setStarted] = useState<OrganizerStore | null>(null)
  const next = choice.known ? (choice.data === null ? null : store) : started
  if (next !== started) setStarted(next)

  if (status.kind === "unavailable") {
    return (
      <OrganizerMessage testId="organizer-unavailable" text={t("organizer.local.unavailable")} />
    )
  }
  if (status.kind === "blocked") {
    const isNewer = status.reason === "schema-too-new"
    return (
      <OrganizerMessage
        testId="organizer-blocked"
        text={t(isNewer ? "organizer.local.blocked_schema" : "organizer.local.blocked_error")}
      >
        <RetryButton onRetry={onRetry} />
      </OrganizerMessage>
    )
  }
  if (status.kind === "open" && started && started === store) return children
  if (choice.error) {
    return <OrganizerMessage testId="organizer-blocked" text={t("organizer.local.blocked_error")} />
  }
  // Not having read the choice yet isn't the same as its not being made.
  if (status.kind !== "open" || !choice.known) {
    return <OrganizerMessage testId="organizer-opening" text={t("organizer.local.opening")} />
  }
  return <LegacyTransition />
}

function RetryButton({ onRetry }: { onRetry: () => Promise<void> }) {
  const { t } = useTranslation()
  const [isRetrying, setRetrying] = useState(false)
  async function retry() {
    setRetrying(true)
    try {
      await onRetry()
    } finally {
      setRetrying(false)
    }
  }
  return (
    <Button
      variant="outline"
      data-testid="organizer-retry"
      disabled={isRetrying}
      onClick={() => void retry()}
    >
      <RotateCw aria-hidden className={cn(isRetrying && "animate-spin")} />
      {t("organizer.local.retry")}
    </Button>
  )
}
