interface CheckedUpdate {
  hasUpdate: boolean
  requiresNewerApk: boolean
}

/** The text that tells the user how a search for updates ended; null for a failed one. */
export function updateCheckMessageKey(check: CheckedUpdate | null) {
  if (!check) return "areas.update_check_failed"
  if (check.requiresNewerApk) return "areas.update_needs_new_apk"
  return check.hasUpdate ? "areas.update_applying" : "areas.update_already_current"
}
