/*
 * Mounts the set-up scene in a container's shadow root and joins its parts. An accepted snapshot
 * goes to apply, which derives the view and the texts, updates the fixed parts of the page and
 * hands the view to the timeline, which calls draw as progress is made. The other way, clicks and
 * form entries become intents and finished segments become transitionEnd events, both marked with
 * the current session, revision and device. The first apply comes last in the set-up, as it
 * reaches into the forms, the timeline and the viewport.
 */
import { logger } from "@/core/log"
import { bindArtImages } from "./classic/artImages"
import { createClassicLayout } from "./classic/layout"
import { createInputHolder } from "./model/inputHolder"
import type { Clock, ProgressChannels } from "./model/motor"
import type { TargetLinkEvent, TargetLinkIntent, TargetLinkSnapshot } from "./model/snapshot"
import { CLASSIC_TIMING, createStageTimeline, STUDIO_TIMING } from "./model/timeline"
import { acceptSnapshot } from "./model/validate"
import { isComplete, type SceneView, sceneViewOf } from "./model/view"
import { isWifiFormShown } from "./model/wifiFormShown"
import { part } from "./scene/elements"
import { trackFocus } from "./scene/focus"
import { createTargetLinkForms } from "./scene/forms"
import { SCENE_MARKUP, UNSCALED } from "./scene/markup"
import { followPageTheme } from "./scene/pageTheme"
import styles from "./scene/scene.css?inline"
import { watchViewport } from "./scene/viewport"
import { buildStudioStage } from "./studio/buildStage"
import { createStudioLayout } from "./studio/layout"
import studioStyles from "./studio/studio.css?inline"
import { resolveSceneLocale } from "./texts/locale"
import { applySceneTexts, paintSceneText, setText } from "./texts/paint"

export interface TargetLinkHandle {
  /** False: refused, and the scene shows what it showed. */
  update(snapshot: TargetLinkSnapshot): boolean
  reset(snapshot: TargetLinkSnapshot): boolean
  destroy(): void
}

const hostClock: Clock = {
  now: () => performance.now(),
  requestFrame: (callback) => void requestAnimationFrame(callback),
}

/** Draws the set-up of a controller into an element, and tells what the user asks for. */
export function mountTargetLink(
  container: HTMLElement,
  snapshot: TargetLinkSnapshot,
  onEvent: (event: TargetLinkEvent) => void,
): TargetLinkHandle {
  const first = acceptSnapshot(snapshot)
  // Thrown before anything is attached, so a bad input leaves the container as it was.
  if ("reason" in first) throw new TypeError("Invalid TargetLink input")
  // An element can't lose its shadow root, so a later mount takes up the one that destroy has
  // emptied.
  const root = container.shadowRoot ?? container.attachShadow({ mode: "open" })
  if (root.hasChildNodes()) throw new TypeError("TargetLink container must be empty")

  const holder = createInputHolder(first)
  // Fixed for the life of the mount: a later snapshot with another scene changes neither layout
  // nor timing. Without a scene the classic one is used.
  const isStudio = first.scene === "studio"
  const shell = buildShell(root, isStudio)
  let texts = resolveSceneLocale(first)
  let view = sceneViewOf(first)
  let destroyed = false
  let generation = 0
  let addedReported = false

  function context() {
    const { sessionId, revision, device } = holder.current()
    return { sessionId, revision, deviceId: device?.id ?? null }
  }
  function send(intent: TargetLinkIntent) {
    if (!destroyed) onEvent({ kind: "intent", intent, ...context() })
  }
  function transitionEnd(transition: string) {
    if (destroyed || holder.current().interruption) return
    if (transition === "added" && addedReported) return
    // Set before the host is called, so an update made inside onEvent can't have "added" told
    // twice. A restart allows it again.
    if (transition === "added") addedReported = true
    onEvent({ kind: "transitionEnd", transition, ...context() })
  }

  const layout = isStudio ? createStudioLayout(shell) : createClassicLayout(shell)
  // The input and the actions are handed over as functions, so the forms can read the state of the
  // moment instead of that at mounting.
  const forms = createTargetLinkForms({
    shell,
    input: holder.current,
    actions: () => view.actions,
    send,
    texts,
  })
  function draw(shown: SceneView, progress: ProgressChannels) {
    shell.classList.toggle("reduced-motion", shown.reducedMotion)
    shell.classList.toggle("identification", shown.phase === "identification")
    shell.classList.toggle("setup-active", progress.postRetire > 0.98)
    layout.render(shown, progress)
    paintSceneText(shell, shown, texts, isStudio)
    forms.render(shown, progress, isWifiFormShown(shown, progress))
  }
  const timeline = createStageTimeline({
    draw,
    onTransition: transitionEnd,
    clock: hostClock,
    timing: isStudio ? STUDIO_TIMING : CLASSIC_TIMING,
  })

  // Whether a press is allowed is asked at the click, not at binding. Undefined, as from a missing
  // interruption, counts as no.
  const onPress = (id: string, allowed: () => boolean | undefined, intent: TargetLinkIntent) =>
    part(shell, id).addEventListener("click", () => allowed() && send(intent))
  onPress("device", () => view.actions.device, { type: "selectDevice" })
  onPress("retry-action", () => holder.current().interruption?.canRetry, { type: "retry" })
  onPress("cancel-action", () => holder.current().canCancel, { type: "cancel", scope: "step" })
  onPress("view-devices", () => holder.current().confirmed.added, { type: "openDevices" })

  const stopTracking = trackFocus(shell)
  const stopFollowingTheme = followPageTheme(container, shell)
  // Before the first sync timeline.render draws nothing, as it has no view yet.
  const viewport = watchViewport(container, shell, () => {
    layout.resize()
    timeline.render()
  })

  function apply(input: TargetLinkSnapshot, restart: boolean) {
    generation += 1
    // Work on the pictures may outlast this input. The next apply raises generation, so the
    // callback given below turns false and tells the older work that it is out of date.
    const own = generation
    view = sceneViewOf(input)
    // draw reads this variable, so it has to be new before timeline.sync draws.
    texts = resolveSceneLocale(input)
    if (restart) {
      forms.reset()
      addedReported = false
    }
    applySceneTexts(shell, texts)
    forms.update(texts)
    bindArtImages(shell, input.data.entryImageUrl, texts.text("unavailable"), () => {
      return !destroyed && own === generation
    })
    shell.classList.toggle("theme-dark", input.appearance === "dark")
    shell.classList.toggle("theme-light", input.appearance === "light")
    shell.classList.toggle("complete", isComplete(input))
    part(shell, "completion-view").hidden = !isComplete(input)
    for (const field of shell.querySelectorAll(".device-name")) {
      setText(field, input.device?.label ?? "")
    }
    timeline.sync(view, restart)
    viewport.measure()
  }
  function offer(next: TargetLinkSnapshot, reset: boolean): boolean {
    if (destroyed) return false
    const answer = holder.offer(next, reset)
    if (answer.kind === "accepted") {
      apply(answer.input, answer.restart)
      return true
    }
    // A host repeats what it has mounted with.
    const repeated = next.revision === holder.current().revision
    // A repeat gets false as well; it is just left out of the log, which is written in development
    // builds alone.
    if (import.meta.env.DEV && !repeated) logger.debug("[target-link] refused:", answer.reason)
    return false
  }
  apply(first, true)

  return {
    update: (next) => offer(next, false),
    reset: (next) => offer(next, true),
    destroy() {
      if (destroyed) return
      // Set first, so that intents, transitions and offers are already shut off while the rest is
      // taken down.
      destroyed = true
      timeline.destroy()
      forms.reset()
      stopTracking()
      stopFollowingTheme()
      viewport.stop()
      root.replaceChildren()
    },
  }
}

function buildShell(root: ShadowRoot, isStudio: boolean): HTMLElement {
  const markup = document.createElement("template")
  // The studio's rules come second and so win over the scene's at equal specificity.
  markup.innerHTML = `<style>${styles}${isStudio ? studioStyles : ""}</style>${SCENE_MARKUP}`
  root.append(markup.content.cloneNode(true))
  const shell = root.querySelector<HTMLElement>("#c14-shell")
  if (!shell) throw new Error("The scene's markup has no shell")
  // append moves these parts from their place in the markup instead of copying them, so their ids
  // stay unique.
  part(shell, "product-frame").append(...UNSCALED.map((id) => part(shell, id)))
  if (isStudio) buildStudioStage(shell)
  return shell
}
