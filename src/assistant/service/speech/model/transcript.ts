import { BUILD_CONFIG } from "@/core/config"

const SPURIOUS_TRANSCRIPT_PHRASES = [
  "gracias por ver el video",
  "gracias por ver",
  "thanks for watching",
  "thank you for watching",
]

/** Speech recognition makes these up from silence: they end many of the videos it has learnt from. */
export function isSpuriousTranscript(text: string): boolean {
  const spoken = text.trim().toLowerCase()
  if (!spoken || spoken.includes(BUILD_CONFIG.SUBTITLE_CREDIT)) return true
  const plain = spoken
    .normalize("NFD")
    .replace(/[\u0300-\u036f.!¡?¿,]/g, "")
    .replace(/\s+/g, " ")
    .trim()
  return SPURIOUS_TRANSCRIPT_PHRASES.includes(plain)
}
