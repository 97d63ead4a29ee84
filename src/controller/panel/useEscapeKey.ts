import { useEffect, useRef } from "react"

/** While a field is edited, Escape takes back what was typed and leaves the field. */
export function useEscapeKey(isEditing: boolean, takeBack: () => void): void {
  const latest = useRef(takeBack)
  latest.current = takeBack
  useEffect(() => {
    if (!isEditing) return
    function onKeyDown(event: KeyboardEvent) {
      if (event.key !== "Escape") return
      event.stopPropagation()
      latest.current()
      if (event.target instanceof HTMLElement) event.target.blur()
    }
    // The dialog around the dashboard listens on the document and would close with the edit.
    window.addEventListener("keydown", onKeyDown, true)
    return () => window.removeEventListener("keydown", onKeyDown, true)
  }, [isEditing])
}
