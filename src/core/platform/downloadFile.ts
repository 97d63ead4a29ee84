/** Lets a browser or the desktop shell save a file the way it saves any download. */
export function downloadFile(filename: string, content: Blob): void {
  const url = URL.createObjectURL(content)
  const link = document.createElement("a")
  link.href = url
  link.download = filename
  link.click()
  URL.revokeObjectURL(url)
}
