import { BUILD_CONFIG } from "@/core/config"
import { lazyPart } from "@/core/lazy"
import { isNativeRuntime } from "@/core/platform"

const LocalAiHarnessPanel = lazyPart(() =>
  import("./LocalAiHarnessPanel").then((module) => module.LocalAiHarnessPanel),
)
const AreasSelfCheckPanel = lazyPart(() =>
  import("./AreasSelfCheckPanel").then((module) => module.AreasSelfCheckPanel),
)

/** Only a phone running a build made for measuring has them. */
export function HarnessPanels() {
  if (!isNativeRuntime() || BUILD_CONFIG.HARNESS_BUILD !== "true") return null
  return (
    <>
      <LocalAiHarnessPanel />
      <AreasSelfCheckPanel />
    </>
  )
}
