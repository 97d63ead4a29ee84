/** Calls back whenever another part of the element comes into sight, by scrolling or by its size. */
export function followViewport(element: HTMLElement, onChange: () => void): () => void {
  const size = new ResizeObserver(onChange)
  size.observe(element)
  element.addEventListener("scroll", onChange, { passive: true })
  return () => {
    size.disconnect()
    element.removeEventListener("scroll", onChange)
  }
}
