/** An element of the scene's markup by its id; the markup is fixed, so it is always there. */
export function part<Kind extends HTMLElement = HTMLElement>(shell: HTMLElement, id: string): Kind {
  const found = shell.querySelector<Kind>(`#${id}`)
  if (!found) throw new Error(`The scene has no #${id}`)
  return found
}

/** Takes a part away from pointer, keyboard and screen reader alike. */
export function setOperable(element: HTMLElement, operable: boolean) {
  element.inert = !operable
  if (operable) element.removeAttribute("aria-hidden")
  else element.setAttribute("aria-hidden", "true")
}
