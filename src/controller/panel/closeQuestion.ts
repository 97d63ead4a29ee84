import { createContext, type RefObject, useContext, useEffect } from "react"

/** Calls `close` at once, or when the user has agreed to lose sight of an unsaved change. */
type CloseQuestion = (close: () => void) => void

/** Where a dashboard leaves word that it wants to be asked before whatever holds it closes. */
export const CloseQuestionContext = createContext<RefObject<CloseQuestion | null> | null>(null)

export function useAskBeforeClosing(question: CloseQuestion): void {
  const holder = useContext(CloseQuestionContext)
  useEffect(() => {
    if (!holder) return
    holder.current = question
    return () => {
      holder.current = null
    }
  }, [holder, question])
}
