const ASK_AGAIN_MS = 200

export interface TurnHolder {
  name: string
  enter(): Promise<void>
  leave(): void
  /** False while leaving would interrupt something. */
  canLeave(): boolean
}

/** Lets the tabs of this browser hold one thing in turn, handing it over whenever another asks. */
export function createTurns({ name, enter, leave, canLeave }: TurnHolder) {
  const asking = new BroadcastChannel(name)
  let release: (() => void) | null = null
  let wanted = false

  function offer(): void {
    if (!release || !wanted || !canLeave()) return
    leave()
    release()
    release = null
    wanted = false
  }

  asking.onmessage = () => {
    wanted = true
    offer()
  }

  async function take(): Promise<void> {
    if (release) return
    asking.postMessage("wanted")
    // The holder may have heard the first call before our place in the queue existed.
    const again = setInterval(() => asking.postMessage("wanted"), ASK_AGAIN_MS)
    try {
      await new Promise<void>((entered, failed) => {
        navigator.locks
          .request(name, async () => {
            await enter()
            const left = new Promise<void>((resolve) => {
              release = resolve
            })
            entered()
            await left
          })
          .catch(failed)
      })
    } finally {
      clearInterval(again)
    }
  }

  return { take, offer }
}
