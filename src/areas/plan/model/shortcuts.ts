export type Shortcut = "undo" | "redo" | "delete" | "deselect" | "zoom-in" | "zoom-out"

type Keys = Pick<KeyboardEvent, "key" | "ctrlKey" | "metaKey" | "altKey" | "shiftKey">

const PLAIN_KEYS = new Map<string, Shortcut>([
  ["Delete", "delete"],
  ["Backspace", "delete"],
  ["Escape", "deselect"],
  ["+", "zoom-in"],
  ["=", "zoom-in"],
  ["-", "zoom-out"],
])

export function shortcutOf({ key, ctrlKey, metaKey, altKey, shiftKey }: Keys): Shortcut | null {
  if (ctrlKey || metaKey) {
    if (key.toLowerCase() !== "z") return null
    return shiftKey ? "redo" : "undo"
  }
  return altKey ? null : (PLAIN_KEYS.get(key) ?? null)
}
