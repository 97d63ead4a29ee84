/** Has screen readers read a text out, through one element that the whole page shares. */
export function announceOnTimeline(text: string): void {
  const found = document.querySelector('[aria-live="polite"][data-timeline-announcer]')
  const announcer = found ?? createAnnouncer()
  announcer.textContent = text
}

function createAnnouncer(): Element {
  const element = document.createElement("div")
  element.className = "sr-only"
  element.setAttribute("aria-live", "polite")
  element.setAttribute("aria-atomic", "true")
  element.setAttribute("data-timeline-announcer", "")
  document.body.append(element)
  return element
}
