import { useEffect, useState } from "react"
import { BUILD_CONFIG } from "@/core/config"

const LONGEST_WAIT_MS = 10_000
const LEAVES_WITHIN_MS = 3000

/** A new object for each time that a file of the app is asked for. */
export interface PartRequest {
  isPressed: boolean
}

/**
 * For a file that didn't arrive. After a press it looks whether the server has another version of
 * the app by now, which lacks the old one's files, and loads that. True meanwhile.
 */
export function useNewerApp(request: PartRequest): boolean {
  const [answered, setAnswered] = useState<PartRequest | null>(null)
  useEffect(() => {
    if (!request.isPressed) return
    let isShown = true
    isAppReplaced().then(async (isReplaced) => {
      if (isReplaced && isShown) {
        window.location.reload()
        // Whoever has something unsaved may choose to stay.
        await new Promise((resolve) => setTimeout(resolve, LEAVES_WITHIN_MS))
      }
      if (isShown) setAnswered(request)
    })
    return () => {
      isShown = false
    }
  }, [request])
  return request.isPressed && answered !== request
}

/** Only the app's own page counts: a network's sign-in page may answer in its place. */
async function isAppReplaced(): Promise<boolean> {
  try {
    const signal = AbortSignal.timeout(LONGEST_WAIT_MS)
    const answer = await fetch(BUILD_CONFIG.BASE_URL, { cache: "no-store", signal })
    const found = new DOMParser().parseFromString(await answer.text(), "text/html")
    const own = scriptsOf(document)
    return found.title === document.title && scriptsOf(found).some((name) => !own.includes(name))
  } catch {
    return false
  }
}

const scriptsOf = (page: Document) =>
  Array.from(page.querySelectorAll("script[type=module][src]"), (script) =>
    script.getAttribute("src"),
  )
