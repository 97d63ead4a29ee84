/*
 * Chooses the one message about the last copy that the idle view shows after a restart. A boot
 * record with promoted domains decides first; failing that, the stored notice is compared with the
 * last applied change to tell whether the action took effect. Null means there is nothing to tell.
 */
import type { TextKey } from "@/i18n"
import { isLanDomain, type LanReceiverStatus } from "@/lancopy/desktopLink"
import type { LanReceiveNotice } from "../restartNotice"

export interface RestartNews {
  textKey: TextKey
  domains: string[]
}

const DONE = {
  apply: "settings.lan_receive.boot.applied",
  undo: "settings.lan_receive.boot.undone",
  redo: "settings.lan_receive.boot.redone",
} as const
const ABORTED = {
  apply: "settings.lan_receive.boot.aborted",
  undo: "settings.lan_receive.boot.aborted_undo",
  redo: "settings.lan_receive.boot.aborted_redo",
} as const

/** What became of the last copy at the restart: the shell's record counts before our own notice. */
export function restartNews(
  { boot, lastApplied }: Pick<LanReceiverStatus, "boot" | "lastApplied">,
  notice: LanReceiveNotice | null,
): RestartNews | null {
  // Names that aren't known domains are dropped; if none remains, the boot record is passed over
  // and the notice decides.
  const promoted = boot?.promoted.filter(isLanDomain) ?? []
  if (
    boot &&
    promoted.length > 0 &&
    (boot.kind === "apply" || boot.kind === "undo") &&
    (boot.phase === "swapped" || boot.phase === "swapping")
  ) {
    if (boot.phase === "swapping") {
      return { textKey: "settings.lan_receive.boot.resumed", domains: promoted }
    }
    // The boot record knows no redo of its own here: its kind says undo, and only the last applied
    // entry of the same session reveals that it was one.
    const isRedo =
      boot.kind === "undo" && lastApplied?.session === boot.session && lastApplied.kind === "redo"
    return { textKey: DONE[isRedo ? "redo" : boot.kind], domains: promoted }
  }
  if (!notice) return null
  // An entry from before the notice belongs to an earlier copy, so this action changed nothing.
  // With startedAt at 5,000, an entry at 4,000 gives the aborted or unchanged text, one at 5,000
  // counts as done.
  if (!lastApplied || Date.parse(lastApplied.appliedAt) < notice.startedAt) {
    const textKey: TextKey = notice.aborted
      ? ABORTED[notice.action]
      : `settings.lan_receive.boot.unchanged_${notice.action}`
    return { textKey, domains: [] }
  }
  return { textKey: DONE[notice.action], domains: lastApplied.domains.map(({ name }) => name) }
}
