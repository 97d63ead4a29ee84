/*
 * Clears away stored photos of unapplied copies in two stages: the files go first, and only then
 * is the task reported as done through cleanupMedia. That order matters, since a task closed early
 * would leave files nobody knows about.
 */
import { isLanBackgroundPath } from "@/lancopy/bundle"
import { type LanClient, LanRequestError } from "@/lancopy/desktopLink"
import type { LanReceiveDeps } from "@/lancopy/receiver"

/** Deletes the photos of copies that were never applied. What fails stays for the next time. */
export async function cleanLeftovers(
  lan: Pick<LanClient, "reconcile" | "cleanupMedia">,
  files: Pick<LanReceiveDeps["files"], "remove">,
): Promise<void> {
  for (const { session, domain, paths } of await listTasks(lan)) {
    // Waits for all paths even if one fails, so a single bad file doesn't keep the others from
    // being deleted.
    const outcomes = await Promise.allSettled(
      paths.map(async (path) => {
        // Refuses paths outside the copies' own photos; the throw counts as a failure, so the task
        // stays open.
        if (!isLanBackgroundPath(path)) throw new Error("not a photo of a copy")
        await files.remove(path)
      }),
    )
    // A task without paths has no failures and is closed right away.
    if (outcomes.some(({ status }) => status === "rejected")) continue
    // A failure here is swallowed so that the remaining tasks still get their turn.
    await lan.cleanupMedia(session, domain).catch(() => undefined)
  }
}

async function listTasks(lan: Pick<LanClient, "reconcile">) {
  try {
    return (await lan.reconcile()).tasks
  } catch (error) {
    // A running session isn't an error, just the wrong moment: nothing is cleaned this time. Other
    // errors reach the caller.
    if (error instanceof LanRequestError && error.code === "SESSION_ACTIVE") return []
    throw error
  }
}
