/*
 * Picks the update card that fits the platform the app runs on; in a plain browser neither
 * condition holds and the container stays empty.
 */
import { getDesktopBridge, isNativeRuntime } from "@/core/platform"
import { DesktopUpdateSection } from "./DesktopUpdateSection"
import { MobileUpdateSection } from "./MobileUpdateSection"

export function UpdatesSection() {
  const desktop = getDesktopBridge()
  return (
    <div data-testid="updates-section" className="flex flex-col gap-6">
      {desktop?.isDesktop && <DesktopUpdateSection desktop={desktop} />}
      {isNativeRuntime() && <MobileUpdateSection />}
    </div>
  )
}
