const MAX_LENGTH = 50

type Refusal = { ok: false; reason: "EMPTY" | "CONTROL_CHARS" | "TOO_LONG" }

function validateText(text: string): { ok: true; value: string } | Refusal {
  const value = text.normalize("NFC").trim()
  // biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are what is refused.
  if (/[\u0000-\u001f\u007f]/.test(value)) return { ok: false, reason: "CONTROL_CHARS" }
  return [...value].length > MAX_LENGTH ? { ok: false, reason: "TOO_LONG" } : { ok: true, value }
}

export function validateAssistantName(text: string) {
  const name = validateText(text)
  return name.ok && !name.value ? ({ ok: false, reason: "EMPTY" } as const) : name
}

/** An empty text stands for no style. */
export const validateInteractionStyle = validateText
