const LONGEST_PIECE = 220
/** An end mark, what closes after it, and the blank that shows that the sentence is over. */
const SENTENCE_END = /[.!?…][.!?…"'»)\]]*(?=\s)/g

interface SpeakableText {
  sentences: string[]
  /** May still go on. */
  rest: string
}

/** Cuts off what can be spoken already, while the rest is still being written. */
export function splitSpeakableSentences(carried: string, added: string): SpeakableText {
  const text = carried + added
  const pieces: string[] = []
  let from = 0
  for (const end of text.matchAll(SENTENCE_END)) {
    const to = end.index + end[0].length
    pieces.push(text.slice(from, to))
    from = to
  }
  let rest = text.slice(from)
  while (rest.length > LONGEST_PIECE) {
    const blank = rest.lastIndexOf(" ", LONGEST_PIECE)
    const cut = blank > 0 ? blank : LONGEST_PIECE
    pieces.push(rest.slice(0, cut))
    rest = rest.slice(cut).trimStart()
  }
  return { sentences: pieces.map((piece) => piece.trim()).filter(Boolean), rest }
}

export function flushSpeakableRest(rest: string): string[] {
  const last = rest.trim()
  return last ? [last] : []
}
