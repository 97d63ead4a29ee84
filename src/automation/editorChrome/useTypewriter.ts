import { useEffect, useState } from "react"

/** Writes a text letter by letter, from the start whenever it changes. */
export function useTypewriter(text: string, interval = 26) {
  const [typed, setTyped] = useState({ text, length: 0 })
  const length = typed.text === text ? typed.length : 0

  useEffect(() => {
    let written = 0
    setTyped({ text, length: 0 })
    const timer = setInterval(() => {
      written += 1
      if (written >= text.length) clearInterval(timer)
      setTyped({ text, length: Math.min(written, text.length) })
    }, interval)
    return () => clearInterval(timer)
  }, [text, interval])

  return { shown: text.slice(0, length), done: length >= text.length }
}
