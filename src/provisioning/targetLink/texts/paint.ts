/*
 * Writes texts into the scene. applySceneTexts fills the elements that carry a text key in the
 * markup, and paintSceneText sets the title, subtitle, notice and action buttons that depend on
 * the current view.
 */
import type { SceneView } from "../model/view"
import { part } from "../scene/elements"
import type { SceneTexts } from "./locale"

/**
 * Each key is the end of a data- attribute: `alt` handles data-alt.
 */
const MARKERS = {
  text: (element: Element, text: string) => setText(element, text),
  label: (element: Element, text: string) => element.setAttribute("aria-label", text),
  alt: (element: Element, text: string) => element.setAttribute("alt", text),
  placeholder: (element: Element, text: string) => element.setAttribute("placeholder", text),
}

export function setText(element: Element, text: string) {
  // Writing an equal text would still replace the node, and could make a live region speak again.
  if (element.textContent !== text) element.textContent = text
}

/** Fills every element that names a text, by what the text is for it. */
export function applySceneTexts(shell: HTMLElement, texts: SceneTexts) {
  shell.lang = texts.language
  for (const [marker, write] of Object.entries(MARKERS)) {
    for (const element of shell.querySelectorAll(`[data-${marker}]`)) {
      write(element, texts.text(element.getAttribute(`data-${marker}`) ?? ""))
    }
  }
}

export function paintSceneText(
  shell: HTMLElement,
  view: SceneView,
  texts: SceneTexts,
  studio: boolean,
) {
  const { interruption, phase, stage, canCancel } = view
  const prefix = studio ? "studio_" : ""
  // In studio, a confirmed server whose phase has moved on already shows the forms' texts: in
  // phase name the title key is studio_title_FORMS, not studio_title_SERVER_CONFIRMED.
  const finishing = studio && stage === "SERVER_CONFIRMED" && phase !== "server"
  const textStage = finishing ? "FORMS" : stage
  const message = interruption?.message ?? ""
  setText(part(shell, "title"), texts.text(`${prefix}title_${textStage}`))
  // An interruption's message takes the place of the usual detail; an empty one leaves the detail
  // standing.
  setText(part(shell, "subtitle"), message || texts.text(`${prefix}detail_${textStage}`))
  setText(part(shell, "notice"), message)
  part(shell, "notice").hidden = !interruption
  shell.classList.toggle("has-notice", Boolean(interruption))
  part(shell, "retry-action").hidden = !interruption?.canRetry
  // A cancel that is itself the interruption doesn't offer cancelling again.
  const offersCancel = canCancel === true && interruption?.kind !== "cancel"
  part(shell, "cancel-action").hidden = !offersCancel
  shell.classList.toggle("has-cancel", offersCancel)
}
