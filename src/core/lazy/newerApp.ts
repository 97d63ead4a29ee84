import { useEffect, useState } from "react"
import { BUILD_CONFIG } from "@/core/config"

const LONGEST_WAIT_MS = 10_000
const LEAVES_WITHIN_MS = 3000

/** A new object for each time that a file of the app is asked for. */
export interface PartRequest {
  isPressed: boolean
}

/**
 * For a file that didn't arrive. After a press it looks whether only loading the app anew can help:
 * the server has another version by now, which lacks the old one's files, or the browser doesn't ask
 * for the file any more. Then it does that. True meanwhile.
 */
export function useNewerApp(request: PartRequest, failure?: unknown): boolean {
  const [answered, setAnswered] = useState<PartRequest | null>(null)
  useEffect(() => {
    if (!request.isPressed) return
    let isShown = true
    Promise.all([isAppReplaced(), isThereAgain(failure)]).then(async (reasons) => {
      if (reasons.includes(true) && isShown) {
        window.location.reload()
        // Whoever has something unsaved may choose to stay.
        await new Promise((resolve) => setTimeout(resolve, LEAVES_WITHIN_MS))
      }
      if (isShown) setAnswered(request)
    })
    return () => {
      isShown = false
    }
  }, [request, failure])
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

/** Firefox keeps a module's failure for as long as the page is open, and names the file in it. */
async function isThereAgain(failure: unknown): Promise<boolean> {
  const file = /https?:[^\s,]+/.exec(String(failure))?.[0]
  if (!file) return false
  try {
    const answer = await fetch(file, { signal: AbortSignal.timeout(LONGEST_WAIT_MS) })
    // In place of a missing file, a server may send the app's own page.
    return answer.ok && /javascript/.test(answer.headers.get("content-type") ?? "")
  } catch {
    return false
  }
}

const scriptsOf = (page: Document) =>
  Array.from(page.querySelectorAll("script[type=module][src]"), (script) =>
    script.getAttribute("src"),
  )
