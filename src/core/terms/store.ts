import { create } from "zustand"

type TermsOutcome = "accepted" | "dropped"

interface TermsGate {
  open: boolean
  /** Waits until the user has accepted the terms, or has left the dialog another way. */
  requireReaccept(): Promise<TermsOutcome>
  accept(): void
  reset(): void
}

interface Wait {
  ended: Promise<TermsOutcome>
  end(outcome: TermsOutcome): void
}

function createWait(): Wait {
  let end: Wait["end"] = () => {}
  const ended = new Promise<TermsOutcome>((resolve) => {
    end = resolve
  })
  return { ended, end }
}

export const useTermsGateStore = create<TermsGate>((set) => {
  let pending: Wait | null = null

  function close(outcome: TermsOutcome) {
    const wait = pending
    pending = null
    set({ open: false })
    wait?.end(outcome)
  }

  return {
    open: false,
    requireReaccept() {
      if (pending) return pending.ended
      pending = createWait()
      set({ open: true })
      return pending.ended
    },
    accept: () => close("accepted"),
    reset: () => close("dropped"),
  }
})
