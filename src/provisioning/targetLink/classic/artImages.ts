import { CLASSIC_ART } from "../art"

/** Points every picture at its file; one that can't be loaded becomes a card with its name. */
export function bindArtImages(
  shell: HTMLElement,
  entryImageUrl: string,
  unavailable: string,
  isCurrent: () => boolean,
) {
  // Can run again on the same shell: handlers are replaced, not added, and labels of existing
  // cards are renewed.
  for (const image of shell.querySelectorAll<HTMLImageElement>("img[data-asset]")) {
    const asset = image.dataset.asset ?? ""
    const wanted = asset === "qr" ? entryImageUrl : (CLASSIC_ART[asset] ?? "")
    const label = image.alt || unavailable
    const shown = image.nextElementSibling
    const fallback = shown?.matches(".fallback") ? shown : null
    if (fallback) fallback.textContent = label
    image.onerror = () => {
      // Ignores a late error, one from an outdated binding, a detached image or a source that has
      // since been replaced.
      if (!isCurrent() || !image.isConnected || image.getAttribute("src") !== wanted) return
      image.hidden = true
      if (image.nextElementSibling?.matches(".fallback")) return
      const card = document.createElement("span")
      card.className = "fallback"
      card.textContent = label
      image.after(card)
    }
    // An unchanged source isn't loaded again, so a picture that failed stays hidden behind its
    // card.
    if (image.getAttribute("src") === wanted) continue
    fallback?.remove()
    image.hidden = false
    image.src = wanted
  }
}
