/*
 * Decides what the signed-in account may undo, by comparing the SHA-256 of its id with the one
 * stored with the last copy.
 */
import { sha256Hex } from "@/core/digest"
import type { LanReceiverStatus } from "@/lancopy/desktopLink"

/** Areas may be undone only by the account whose copy was applied last. */
export async function undoOwnership(
  { undoable, lastApplied }: LanReceiverStatus,
  accountId: string | null,
): Promise<{ undoHere: string[]; foreignAreas: boolean }> {
  if (!undoable.includes("areas")) return { undoHere: undoable, foreignAreas: false }
  const owner = lastApplied?.domains.find(({ name }) => name === "areas")?.account
  // Without a login or a recorded owner, the areas count as foreign.
  const isOwn = accountId !== null && !!owner && (await sha256Hex(accountId)) === owner
  return isOwn
    ? { undoHere: undoable, foreignAreas: false }
    : { undoHere: undoable.filter((name) => name !== "areas"), foreignAreas: true }
}
