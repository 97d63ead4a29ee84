import { desktopVersion } from "@/core/platform"
import { useTermsGateStore } from "@/core/terms"
import { EulaModal } from "./EulaModal"
import { OnboardingModal } from "./OnboardingModal"
import { EULA_VERSION, useFirstRunStore } from "./store"
import { TermsReacceptModal } from "./TermsReacceptModal"
import { WhatsNewModal } from "./WhatsNewModal"
import { hasWhatsNewNotes } from "./whatsNewNotes"

export function FirstRunGate() {
  const termsDemanded = useTermsGateStore((gate) => gate.open)
  const record = useFirstRunStore()
  const version = desktopVersion()

  if (termsDemanded) return <TermsReacceptModal />
  if (record.eulaAcceptedVersion !== EULA_VERSION) return <EulaModal />
  if (version && version !== record.lastSeenVersion && hasWhatsNewNotes(version)) {
    return <WhatsNewModal version={version} onClose={() => record.setLastSeenVersion(version)} />
  }
  if (!record.onboardingDone) return <OnboardingModal onClose={record.markOnboardingDone} />
  return null
}
