import { type Translate, tKey } from "@/i18n"

/** What the service uses while it answers, in words. */
export function toolLabel(t: Translate, name: string): string {
  const running = t(tKey(`ai_chat.tool_${name}`), name)
  return t(tKey(`ai_chat.tools.${name}`), running)
}
