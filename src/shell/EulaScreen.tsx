/*
 * Shows the EULA modal on a plain background of full height.
 */
import { EulaModal } from "@/core/firstRun"

export function EulaScreen() {
  return (
    <div className="h-dvh bg-[#36373F]">
      <EulaModal />
    </div>
  )
}
