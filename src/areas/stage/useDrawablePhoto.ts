import { useState } from "react"

/** The photo, until it turns out that the browser can't draw it. */
export function useDrawablePhoto(src: string | null | undefined) {
  const [broken, setBroken] = useState<string | null>(null)
  const photo = src && src !== broken ? src : null
  return { photo, onPhotoError: () => setBroken(photo) }
}
