/*
 * Rebuilds the plain scene markup into the studio form: a stack of picture layers and effects
 * behind, and a bar of entry buttons in front. It has to run before the texts are applied, the
 * forms are created and the studio layout collects its layers, since each of those looks up
 * elements made here.
 */
import { studioArt } from "../art"
import { STUDIO_PICTURES } from "../model/studioScene"
import { part } from "../scene/elements"

const rings = (count: number) => "<i></i>".repeat(count)

/** Puts one picture for each state of the story behind the controls, and the effects over them. */
export function buildStudioStage(shell: HTMLElement) {
  const frame = part(shell, "product-frame")
  shell.classList.add("studio")
  for (const picture of shell.querySelectorAll("img[data-asset]")) picture.remove()

  const stage = document.createElement("div")
  stage.id = "studio-stage"
  stage.setAttribute("aria-hidden", "true")
  stage.innerHTML = `
    ${STUDIO_PICTURES.map((name) => `<div class="layer" data-picture="${name}"></div>`).join("")}
    <div id="waves" class="effect">${rings(3)}</div>
    <div id="rise" class="effect">${rings(5)}</div>
    <div id="ripples" class="effect">${rings(2)}</div>
    <div id="error-ring" class="effect">${rings(1)}</div>`
  for (const layer of stage.querySelectorAll<HTMLElement>(".layer")) {
    const name = layer.dataset.picture ?? ""
    // Both variants are set as custom properties, which leaves the choice between light and dark
    // to the styles.
    layer.style.setProperty("--light", `url("${studioArt(name, "light")}")`)
    layer.style.setProperty("--dark", `url("${studioArt(name, "dark")}")`)
  }
  frame.prepend(stage)
  // Appending moves the existing button out of the scene, so it keeps its id and any listeners.
  frame.append(part(shell, "device"))

  // The bar's buttons stand in for them on the keyboard and for screen readers.
  part(shell, "qr-actions").setAttribute("aria-hidden", "true")
  // The zones still take pointer clicks; they only leave the tab order.
  for (const zone of part(shell, "qr-actions").querySelectorAll("button")) zone.tabIndex = -1

  const bar = document.createElement("div")
  bar.id = "studio-bar"
  bar.setAttribute("role", "group")
  bar.dataset.label = "studioEntry"
  bar.innerHTML = `<p data-text="studioHint"></p>
    <button type="button" class="primary" data-intent="qr" data-text="studioScan"></button>
    <button type="button" data-intent="code" data-text="codeAction"></button>`
  frame.append(bar)
}
