import { blobToBase64 } from "@/core/files"

const DISMISSED_AFTER_MS = 1500

export interface PickedImage {
  /** Base64 text. */
  data: string
  mimeType: string
  name: string
}

/** Null when the chooser is dismissed. */
export function pickImageFile(): Promise<PickedImage | null> {
  return new Promise((resolve) => {
    const input = document.createElement("input")
    let dismissal: ReturnType<typeof setTimeout> | undefined

    function answer(image: PickedImage | null) {
      window.removeEventListener("focus", expectFile)
      clearTimeout(dismissal)
      input.remove()
      resolve(image)
    }
    // No event tells of a dismissed chooser on every host: the window has the focus back, and no
    // file comes.
    function expectFile() {
      clearTimeout(dismissal)
      dismissal = setTimeout(() => answer(null), DISMISSED_AFTER_MS)
    }

    input.type = "file"
    input.accept = "image/*"
    input.hidden = true
    input.onchange = async () => {
      // A large photo takes longer to read than a dismissed chooser is waited for.
      window.removeEventListener("focus", expectFile)
      clearTimeout(dismissal)
      const file = input.files?.[0]
      answer(file ? await readImage(file).catch(() => null) : null)
    }
    window.addEventListener("focus", expectFile)
    document.body.append(input)
    input.click()
  })
}

const readImage = async (file: File): Promise<PickedImage> => ({
  data: await blobToBase64(file),
  mimeType: file.type || "image/jpeg",
  name: file.name || "photo.jpg",
})
