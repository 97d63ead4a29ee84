const CONTROL =
  ':is(a[href], button, input, select, textarea, summary, [tabindex]):not(:disabled, [tabindex="-1"], [inert] *)'

/**
 * Lets a keyboard scroll a box, in which there may be nothing but text: `<ul ref={keyboardScroll}>`.
 * Where a control inside takes the focus, or all is in sight, the box is no stop of its own.
 */
export function keyboardScroll(box: HTMLElement | null) {
  if (!box) return
  const update = () => {
    if (document.activeElement === box) return
    const isLarger = box.scrollHeight > box.clientHeight || box.scrollWidth > box.clientWidth
    if (isLarger && !box.querySelector(CONTROL)) box.tabIndex = 0
    else box.removeAttribute("tabindex")
  }
  // Runs after the layout, also once for each element that it begins to watch.
  const sizes = new ResizeObserver(update)
  const watch = () => {
    sizes.disconnect()
    for (const part of [box, ...box.children]) sizes.observe(part)
  }
  const content = new MutationObserver(watch)
  content.observe(box, { childList: true, subtree: true })
  watch()
  return () => {
    sizes.disconnect()
    content.disconnect()
  }
}
