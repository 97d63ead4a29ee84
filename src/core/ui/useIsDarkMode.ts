import { useSyncExternalStore } from "react"

/** Whether the page is drawn dark: the class `dark` on the root element decides. */
export function useIsDarkMode(): boolean {
  return useSyncExternalStore(watchRootClass, isDark, () => false)
}

function isDark() {
  return document.documentElement.classList.contains("dark")
}

function watchRootClass(changed: () => void) {
  const observer = new MutationObserver(changed)
  observer.observe(document.documentElement, { attributes: true, attributeFilter: ["class"] })
  return () => observer.disconnect()
}
