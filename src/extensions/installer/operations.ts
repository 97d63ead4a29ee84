/*
 * Runs installs and removals through the host's installer and reports each result as an Outcome,
 * so callers needn't catch an installer's rejection. failureOf turns whatever was thrown into a
 * code and a detail.
 */
import { type InstallRequest, moduleInstaller } from "./bridge"
import { checkLifecycleTransition, type ModuleLifecycle } from "./model/lifecycle"

type Outcome = { ok: true; state: ModuleLifecycle } | { ok: false; code: string; detail: string }

function failureOf(error: unknown, code: string, detail: string): Outcome {
  // Anything can be thrown, even null. A code that isn't a non-empty string gives way to the
  // caller's fallback.
  const given = (error as { code?: unknown } | null | undefined)?.code
  return {
    ok: false,
    code: typeof given === "string" && given ? given : code,
    detail: error instanceof Error ? error.message : detail,
  }
}

export async function installAndActivate(request: InstallRequest): Promise<Outcome> {
  try {
    await moduleInstaller().installModule(request)
  } catch (error) {
    return failureOf(error, "INSTALL_FAILED", "error inesperado instalando el modulo")
  }
  // Both steps are checks in memory; the installer's work ended with the await above.
  const activating = checkLifecycleTransition("INSTALLED_INACTIVE", "ACTIVATING")
  const active = activating.ok ? checkLifecycleTransition("ACTIVATING", "ACTIVE") : activating
  // A refused transition carries a detail but no code, so the code is added here.
  return active.ok ? active : { ...active, code: "ACTIVATION_FAILED" }
}

export async function uninstallModuleSafely(moduleSlug: string): Promise<Outcome> {
  try {
    await moduleInstaller().uninstallModule({ moduleSlug })
    return { ok: true, state: "NOT_INSTALLED" }
  } catch (error) {
    return failureOf(error, "UNINSTALL_FAILED", "error inesperado desinstalando el modulo")
  }
}
