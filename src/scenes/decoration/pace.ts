export const FRAME_MS = 1000 / 60
const LATE_MS = 40
const REST = 4
const LONGEST_REST_MS = 1000
/** Of the page's time. */
const LARGEST_SHARE = 1 / 3
/** Between two drawings; with longer ones the picture would only jump. */
const LONGEST_PAUSE_MS = 100

export interface Drawing {
  /** With the next frame, however long the picture would still rest. */
  drawNow: () => void
  stop: () => void
}

/**
 * Draws a picture again and again, in the time that the page can spare: what only pleases must not
 * hold up a reading or a press. While the picture rests it asks for no frame, because on a slow phone
 * each one keeps the page busy. `draw` tells how many ms the picture can stay as it is, or null when
 * it can until the next `drawNow`.
 */
export function keepDrawing(draw: (now: number) => number | null): Drawing {
  let pending = 0
  let timer: ReturnType<typeof setTimeout> | undefined
  let askedAt = 0
  let mustDraw = true

  function stop() {
    clearTimeout(timer)
    cancelAnimationFrame(pending)
  }

  function ask() {
    askedAt = performance.now()
    pending = requestAnimationFrame(frame)
  }

  function frame(now: number) {
    const start = performance.now()
    const waited = start - askedAt
    if (waited > LATE_MS && !mustDraw) {
      // However busy the page stays, the picture moves now and then.
      mustDraw = true
      timer = setTimeout(ask, Math.min(LONGEST_REST_MS, REST * waited))
      return
    }
    mustDraw = false
    const staysFor = draw(now)
    if (staysFor === null) return
    // Painting takes longer than drawing, and the browser has done both by the next task.
    timer = setTimeout(() => {
      const took = performance.now() - start
      const dueAfter = Math.max(staysFor, Math.min(LONGEST_PAUSE_MS, took / LARGEST_SHARE))
      // A timer is never exact: half a frame early still meets the frame in which the picture is due.
      timer = setTimeout(ask, dueAfter - took - FRAME_MS / 2)
    })
  }

  return {
    drawNow() {
      stop()
      mustDraw = true
      ask()
    },
    stop,
  }
}
