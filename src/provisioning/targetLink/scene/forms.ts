/*
 * Runs the scene's three forms: the printed code, the Wi-Fi network, and the final one that takes
 * name, area and notifications in turn. Handlers bound at creation check what was typed against
 * the current snapshot and pass an intent to `send`; they don't move the flow on themselves.
 * `update` takes in each new snapshot, and `render` then opens or closes the forms for the frame
 * being drawn. The Wi-Fi and final handlers read the inert flag that `render` writes, so they
 * ignore a submit until the form has been opened there.
 */
import type { ProgressChannels } from "../model/motor"
import type {
  SceneFormError,
  SceneOption,
  TargetLinkIntent,
  TargetLinkSnapshot,
} from "../model/snapshot"
import type { SceneView } from "../model/view"
import type { SceneTexts } from "../texts/locale"
import { setText } from "../texts/paint"
import { part, setOperable } from "./elements"
import { repairFocus } from "./focus"

interface FormsOptions {
  shell: HTMLElement
  /**
   * Read anew through a function at each use, so a handler bound once still sees the current
   * snapshot.
   */
  input: () => TargetLinkSnapshot
  actions: () => SceneView["actions"]
  send: (intent: TargetLinkIntent) => void
  texts: SceneTexts
}

const ERROR_LINES = { code: "code-error", wifi: "wifi-error", final: "final-error" }
/**
 * Any form other than code and wifi reports on the final form's line, since its steps share one.
 */
const lineOf = (form: SceneFormError["form"]) =>
  form === "code" || form === "wifi" ? form : "final"

/**
 * Indexed by formStep, 0 to 2, and in the order of the markup's data-step blocks. `none` is the
 * text key used when the step's list is empty.
 */
const STEPS = [
  { title: "name", help: "nameHelp", none: "nameHelp" },
  { title: "area", help: "areaHelp", none: "noAreas" },
  { title: "notifications", help: "notificationsHelp", none: "noLabels" },
] as const

/** Checks what was typed and asks the flow for it, once for each revision. */
export function createTargetLinkForms({ shell, input, actions, send, ...options }: FormsOptions) {
  let { texts } = options
  // The revision an intent was already sent for, or null when nothing is awaited.
  let pendingRevision: number | null = null
  let optionSignature = ""
  let networkState = ""

  const form = (name: "code" | "wifi" | "final") => part<HTMLFormElement>(shell, `${name}-form`)
  const code = part<HTMLInputElement>(shell, "printed-code")
  const password = part<HTMLInputElement>(shell, "network-password")
  const deviceName = part<HTMLInputElement>(shell, "device-name")
  const choice = {
    network: part<HTMLSelectElement>(shell, "network-choice"),
    area: part<HTMLSelectElement>(shell, "area-choice"),
    label: part<HTMLSelectElement>(shell, "label-choice"),
  }
  const focused = () => (shell.getRootNode() as ShadowRoot).activeElement as HTMLElement | null

  // Lets one intent through for each revision. At revision 7 the first call stores 7, disables the
  // submit buttons and sends; a second call still at 7 returns at once. When `update` sees
  // revision 8 it clears the mark, and the next `render` enables the buttons.
  function propose(intent: TargetLinkIntent) {
    const { revision } = input()
    if (pendingRevision === revision) return
    pendingRevision = revision
    enableSubmits()
    send(intent)
  }
  function enableSubmits() {
    const waiting = pendingRevision === input().revision
    for (const button of shell.querySelectorAll<HTMLButtonElement>("[type=submit]")) {
      button.disabled = waiting
    }
  }
  // An empty message clears the line and sets aria-invalid back to false on all fields of the
  // form.
  function showError(name: keyof typeof ERROR_LINES, message: string) {
    setText(part(shell, ERROR_LINES[name]), message)
    for (const field of form(name).querySelectorAll("input, select")) {
      field.setAttribute("aria-invalid", String(message !== ""))
    }
  }
  function clearErrors() {
    showError("code", "")
    showError("wifi", "")
    showError("final", "")
  }

  // Hiding the form also drops a typed code and its error, so a later opening starts empty. With
  // no code typed it returns early and leaves the error line as it is.
  function showCodeForm(shown: boolean) {
    form("code").hidden = !shown
    setOperable(form("code"), shown)
    if (shown || !code.value) return
    code.value = ""
    showError("code", "")
  }
  // In host mode the code is asked for outside this form, so the inline form stays shut and only
  // the requestCodeEntry intent goes out.
  const mayShowCodeForm = ({ codeEntryMode, phase, interruption }: TargetLinkSnapshot) =>
    codeEntryMode !== "host" && phase === "identification" && !interruption

  // Handles a click on any data-intent element. The cancel marker is dealt with before the
  // identity check, so the form can be left even while identifying is not allowed.
  function identify(marker: string | undefined) {
    if (input().phase !== "identification") return
    if (marker === "code-cancel") {
      code.blur()
      code.value = ""
      showError("code", "")
      showCodeForm(false)
      const targets = [...shell.querySelectorAll<HTMLElement>("[data-intent=code]")]
      // In studio the picture's zones have tabIndex -1, so this skips them and finds the bar's
      // code button.
      targets.find((target) => target.tabIndex >= 0)?.focus()
      return send({ type: "cancel", scope: "entry" })
    }
    if (!actions().identity) return
    if (marker === "qr") return send({ type: "requestQr" })
    const inline = mayShowCodeForm(input())
    showCodeForm(inline)
    // The form has to be shown first: a hidden or inert field can't take the focus.
    if (inline) code.focus()
    send({ type: "requestCodeEntry" })
  }

  function submitCode() {
    if (!mayShowCodeForm(input())) return
    const typed = code.value.trim()
    // Spaces at the ends don't count. The length is checked here as well because maxlength limits
    // typing, not values set by script.
    if (!typed || typed.length > 64) return showError("code", texts.text("invalidCode"))
    propose({ type: "submitCode", code: typed })
  }

  const chosenNetwork = () =>
    input().data.networks.find((network) => network.id === choice.network.value)

  /** A password typed for one network must never go to another. */
  function followNetwork() {
    const network = chosenNetwork()
    // The password is kept only while both the network and its need for a password stay the same.
    // If "barn" turns from protected to open, the state goes from ["barn",true] to ["barn",false]
    // and the field is emptied, though the selection did not change.
    const state = JSON.stringify([
      choice.network.value,
      network && network.passwordRequired !== false,
    ])
    if (state !== networkState) password.value = ""
    networkState = state
  }
  function submitWifi() {
    if (form("wifi").inert || input().phase !== "wifi") return
    const network = chosenNetwork()
    // Only an explicit false makes a network open; when the value is left out, a password is
    // required. An open network is sent with an empty password whatever the field holds.
    const open = network?.passwordRequired === false
    const typed = open ? "" : password.value
    if (!network || (!open && !typed) || typed.length > 128) {
      return showError("wifi", texts.text("invalidWifi"))
    }
    password.blur()
    // Emptied before sending, so the field doesn't hold the password while the answer is awaited.
    password.value = ""
    propose({ type: "submitWifi", networkId: network.id, password: typed })
  }

  // The skip button and the submit button both end here; `skip` makes finalIntent ignore the
  // selected option.
  function submitFinal(skip: boolean) {
    const { phase, interruption, data } = input()
    if (form("final").inert || interruption) return
    showError("final", "")
    const intent = finalIntent(phase, data, skip)
    if (!intent) return
    focused()?.blur()
    propose(intent)
  }
  // Builds the intent for the current phase, or shows an error and gives undefined. The phase
  // decides, not the visible step.
  function finalIntent(
    phase: TargetLinkSnapshot["phase"],
    data: TargetLinkSnapshot["data"],
    skip: boolean,
  ): TargetLinkIntent | undefined {
    if (phase === "name") {
      const name = deviceName.value.trim()
      if (name && name.length <= 32) return { type: "submitName", name }
      showError("final", texts.text("invalidName"))
    }
    // A rejected name also falls through to this return, after its error was shown.
    if (phase !== "area" && phase !== "notifications") return
    const isArea = phase === "area"
    const list = isArea ? data.areas : data.labels
    const maySkip = isArea ? data.allowSkipArea : data.allowSkipNotifications
    const chosen = skip ? "" : choice[isArea ? "area" : "label"].value
    // A chosen id must still be in the current list, and an empty choice passes only where
    // skipping is allowed. With no area chosen, allowSkipArea false shows the error, while true
    // sends areaId null.
    if (chosen ? !list.some(({ id }) => id === chosen) : !maySkip) {
      showError("final", texts.text("invalidOption"))
      return
    }
    const id = chosen || null
    return isArea
      ? { type: "submitArea", areaId: id }
      : { type: "submitNotifications", labelId: id }
  }

  function rebuildOptions({ networks, areas, labels }: TargetLinkSnapshot["data"]) {
    const none = texts.text("optional")
    // Language and the empty option's text are part of the signature, so a change of language
    // rebuilds the lists too. Equal lists are left alone, which spares a select that is in use.
    const signature = JSON.stringify([networks, areas, labels, texts.language, none])
    if (signature === optionSignature) return
    optionSignature = signature
    fillChoice(choice.network, networks)
    fillChoice(choice.area, areas, none)
    fillChoice(choice.label, labels, none)
  }

  // Only elements present now are bound, so the studio bar with its own data-intent buttons has to
  // be built before the forms are created.
  for (const target of shell.querySelectorAll<HTMLElement>("[data-intent]")) {
    target.addEventListener("click", () => identify(target.dataset.intent))
  }
  const onSubmit = (name: "code" | "wifi" | "final", run: () => void) =>
    form(name).addEventListener("submit", (event) => {
      // Without this the browser would submit the form itself and load a page.
      event.preventDefault()
      run()
    })
  onSubmit("code", submitCode)
  onSubmit("wifi", submitWifi)
  onSubmit("final", () => submitFinal(false))
  part(shell, "skip-form").addEventListener("click", () => submitFinal(true))
  choice.network.addEventListener("change", followNetwork)

  return {
    /** After each accepted input. */
    update(resolved: SceneTexts) {
      // The order matters: the new texts are needed for the option lists, the lists can change the
      // selected network, and only then can followNetwork judge the password. Old errors go before
      // the snapshot's own error is shown.
      texts = resolved
      const { revision, data, formError } = input()
      if (pendingRevision !== revision) pendingRevision = null
      if (!mayShowCodeForm(input())) showCodeForm(false)
      rebuildOptions(data)
      followNetwork()
      clearErrors()
      if (formError) showError(lineOf(formError.form), formError.message)
    },

    /** With each drawn frame, after the layout has decided about the Wi-Fi form. */
    render(view: SceneView, progress: ProgressChannels, wifiShown: boolean) {
      const { formStep, data, interruption } = view
      // The final form opens only once its reveal is almost complete: at 0.98 it is still inert,
      // at 0.99 it can be used.
      const finalOpen = view.allowForms && progress.formReveal > 0.98 && !interruption
      const wifiOpen = wifiShown && !interruption
      // This can close the code form but never open it; only a click handled by `identify` does
      // that.
      showCodeForm(mayShowCodeForm(view) && !form("code").hidden)
      setOperable(form("wifi"), wifiOpen)
      setOperable(form("final"), finalOpen)
      form("wifi").classList.toggle("open", wifiOpen)
      form("final").classList.toggle("open", finalOpen)
      shell.classList.toggle("has-form", finalOpen || wifiOpen)

      const step = STEPS[formStep]
      // Step 0 looks at the labels too, which does no harm because its `help` and `none` name the
      // same text.
      const isEmpty = (formStep === 1 ? data.areas : data.labels).length === 0
      setText(
        part(shell, "form-progress"),
        texts.text("formProgress").replace("{step}", String(formStep + 1)),
      )
      setText(part(shell, "final-title"), texts.text(step.title))
      setText(part(shell, "final-copy"), texts.text(isEmpty ? step.none : step.help))
      for (const block of form("final").querySelectorAll<HTMLElement>("[data-step]")) {
        block.hidden = block.dataset.step !== String(formStep)
      }
      // The name step can't be skipped, hence the fixed false at index 0.
      const maySkip = [false, data.allowSkipArea, data.allowSkipNotifications][formStep]
      part(shell, "skip-form").hidden = !maySkip
      setText(part(shell, "next-form"), texts.text(formStep === 2 ? "finish" : "next"))
      enableSubmits()
      // Comes last, when hidden, inert and disabled are settled for this frame, since those decide
      // whether the focused control is still usable.
      repairFocus(shell)
    },

    reset() {
      // Otherwise a later input that carried the same revision number would find its submits
      // blocked.
      pendingRevision = null
      for (const name of ["code", "wifi", "final"] as const) form(name).reset()
      showCodeForm(false)
      password.value = ""
      networkState = ""
      clearErrors()
    },
  }
}

/** `none`, when given, heads the list as the choice of nothing. */
function fillChoice(select: HTMLSelectElement, options: readonly SceneOption[], none?: string) {
  // Read before the options are replaced, as that resets the selection. If the old id is gone, the
  // browser selects the first option: the empty choice where there is one, else the first network.
  const chosen = select.value
  const entries = options.map(({ id, label }) => optionOf(id, label))
  select.replaceChildren(...(none === undefined ? [] : [optionOf("", none)]), ...entries)
  if (options.some(({ id }) => id === chosen)) select.value = chosen
  select.disabled = options.length === 0
}

const optionOf = (value: string, label: string) =>
  Object.assign(document.createElement("option"), { value, textContent: label })
