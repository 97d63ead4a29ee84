// A timer, not an animation frame: a call goes on speaking while the page is out of sight.
const FRAME_MS = 16
/** The longer an answer is, the longer takes its drawing, and the rarer it must be. */
const CHARACTERS_FOR_A_MS = 50

/** Hands on in one piece what came within a frame: each piece draws the whole answer again. */
export function textInFrames(handOn: (text: string) => void) {
  let text = ""
  let length = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  function flush() {
    clearTimeout(timer)
    timer = undefined
    const piece = text
    text = ""
    if (piece) handOn(piece)
  }
  return {
    flush,
    add(piece: string) {
      text += piece
      length += piece.length
      timer ??= setTimeout(flush, FRAME_MS + length / CHARACTERS_FOR_A_MS)
    },
  }
}
