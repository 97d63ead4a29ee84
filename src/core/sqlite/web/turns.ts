const ASK_AGAIN_MS = 200
const IDLE_MS = 1000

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
  let keeps = true
  let idle: ReturnType<typeof setTimeout> | undefined

  function letGo(): void {
    if (!release || !canLeave()) return
    leave()
    release()
    release = null
    wanted = false
  }

  function offer(): void {
    clearTimeout(idle)
    if (wanted) letGo()
    else if (!keeps) idle = setTimeout(letGo, IDLE_MS)
  }

  /** Unless it keeps its turn, it lets go unasked: somebody who may be stopped hears nobody ask. */
  function keepTurn(value: boolean): void {
    clearTimeout(idle)
    keeps = value
    if (!keeps) letGo()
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

  return { take, offer, keepTurn }
}
