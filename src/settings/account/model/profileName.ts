const MAX_LENGTH = 255

// The service's idea of white space. It isn't that of `trim`, which also takes U+FEFF.
const SPACE =
  "[\\u0009-\\u000D\\u001C-\\u0020\\u0085\\u00A0\\u1680\\u2000-\\u200A\\u2028\\u2029\\u202F\\u205F\\u3000]+"
const AROUND = new RegExp(`^${SPACE}|${SPACE}$`, "g")

export type ProfileNameError = "profile_name_required" | "profile_name_too_long"

export const normalizeProfileName = (name: string) => name.replace(AROUND, "")

export function validateProfileName(name: string): ProfileNameError | undefined {
  const length = [...normalizeProfileName(name)].length
  if (length === 0) return "profile_name_required"
  if (length > MAX_LENGTH) return "profile_name_too_long"
}

/** What was typed, and the stored name it was typed over. */
export interface NameDraft {
  text: string
  over: string
}

/** The text in the name field. A name that arrives from the service leaves a real change alone. */
export function editedName(draft: NameDraft | null, stored: string): string {
  if (!draft) return stored
  const isChanged = normalizeProfileName(draft.text) !== normalizeProfileName(draft.over)
  return isChanged || draft.over === stored ? draft.text : stored
}
