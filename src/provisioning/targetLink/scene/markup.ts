/**
 * Holds the scene's fixed markup as one string, put together from small template helpers, and the
 * list of parts that are not scaled with it. It contains no visible words: data-text, data-label,
 * data-alt and data-placeholder carry text keys, which applySceneTexts later turns into content
 * and attributes. The ids and the data-intent and data-step values are what the forms, layout and
 * painting code look elements up by, so renaming one here means changing its users too. `part`
 * throws when an id is not found.
 */
const hand = `<svg class="hand" viewBox="0 0 24 24" aria-hidden="true"><path d="M9 11V4.5a1.5 1.5 0 0 1 3 0V10l5.6 1.2a2 2 0 0 1 1.5 2.3l-.8 4.3a4 4 0 0 1-4 3.2h-2.1a4 4 0 0 1-3-1.4L5 14.8a1.5 1.5 0 0 1 2.2-2L9 14.4Z"/></svg>`

/**
 * The image has no src here, only the asset's name; `alt` is a text key, not the text. The studio
 * stage removes every image made this way.
 */
const picture = (asset: string, alt: string) =>
  `<img data-asset="${asset}" data-alt="${alt}" draggable="false">`

/**
 * The button holds nothing but a drawing hidden from screen readers, so its name comes from the
 * aria-label that data-label is turned into. Clicks are bound through data-intent.
 */
const zone = (intent: string, name: string) =>
  `<button type="button" data-intent="${intent}" data-label="${name}">${hand}</button>`

/**
 * pathLength 1 makes dash lengths fractions of the whole path, so a dash of 0.5 covers half of it
 * however long it is drawn. Neither path has a shape of its own yet.
 */
const link = (name: string) =>
  `<path id="${name}-base" class="base" pathLength="1"/><path id="${name}-color" class="color" pathLength="1"/>`

/**
 * The alert role has a screen reader announce the message when the text is set. The ids must match
 * ERROR_LINES in the forms code.
 */
const error = (id: string) => `<p id="${id}" class="error" role="alert"></p>`

/**
 * enableSubmits finds these buttons by type="submit", so a button of another type would stay
 * enabled while an answer is awaited.
 */
const submit = (id: string, text: string) =>
  `<button id="${id}" type="submit" class="primary" data-text="${text}"></button>`

/**
 * All three forms start inert, so none can be used before the forms code opens it. The maxlength
 * values 32, 64 and 128 repeat the limits checked on submit and should change together with them.
 * An element with data-text must have no child elements, because setting its text replaces
 * everything inside. The id device-name is the input of the final form, while the class
 * device-name is a line on the success page. The title's tabindex lets it take the focus as a last
 * resort.
 */
export const SCENE_MARKUP = `
<div id="c14-shell">
  <div id="product-frame" role="group" data-label="sceneLabel">
    <div id="scene">
      <div id="text-block"><h1 id="title" tabindex="-1"></h1><p id="subtitle"></p></div>
      <div id="qr-card">${picture("qr", "qrAlt")}</div>
      <div id="qr-actions">${zone("qr", "qrAction")}${zone("code", "codeAction")}</div>
      <svg id="links" viewBox="0 0 390 844" aria-hidden="true">${["local", "network", "secure", "server"].map(link).join("")}</svg>
      <div id="phone" class="object">${picture("phone", "phoneAlt")}<span class="glass"></span></div>
      <button id="device" type="button" class="object" data-label="selectDevice">${picture("velkor", "deviceAlt")}${hand}</button>
      <div id="router" class="object">${picture("router", "routerAlt")}</div>
      <div id="server" class="object">${picture("server", "serverAlt")}</div>
      <div id="shield" class="object">${picture("shield", "shieldAlt")}</div>
      <form id="wifi-form" class="sheet" data-label="wifiTitle" autocomplete="off" novalidate inert>
        <h2 data-text="wifiTitle"></h2><p class="help" data-text="wifiHelp"></p>
        <label for="network-choice" data-text="network"></label><select id="network-choice"></select>
        <label for="network-password" data-text="password"></label>
        <input id="network-password" type="password" maxlength="128" autocomplete="off" autocapitalize="none" spellcheck="false" aria-describedby="password-hint wifi-error">
        <p id="password-hint" class="hint" data-text="passwordHint"></p>
        ${error("wifi-error")}<footer>${submit("wifi-submit", "next")}</footer>
      </form>
      <form id="final-form" class="sheet" autocomplete="off" novalidate inert>
        <p id="form-progress" class="hint"></p><h2 id="final-title"></h2><p id="final-copy" class="help"></p>
        <div data-step="0"><label for="device-name" data-text="name"></label><input id="device-name" maxlength="32" autocomplete="off" data-placeholder="nameExample" aria-describedby="final-error"></div>
        <div data-step="1" hidden><label for="area-choice" data-text="area"></label><select id="area-choice" aria-describedby="final-error"></select></div>
        <div data-step="2" hidden><label for="label-choice" data-text="label"></label><select id="label-choice" aria-describedby="final-error"></select></div>
        ${error("final-error")}<footer><button id="skip-form" type="button" data-text="skip" hidden></button>${submit("next-form", "next")}</footer>
      </form>
      <form id="code-form" class="sheet" autocomplete="off" novalidate hidden inert aria-hidden="true">
        <h2 data-text="codeTitle"></h2><p id="code-hint" class="help" data-text="codeHint"></p>
        <label for="printed-code" data-text="codeLabel"></label>
        <input id="printed-code" maxlength="64" autocomplete="off" autocapitalize="characters" spellcheck="false" aria-describedby="code-hint code-error">
        ${error("code-error")}<footer><button type="button" data-intent="code-cancel" data-text="cancel"></button>${submit("code-submit", "next")}</footer>
      </form>
      <p id="notice" role="status" hidden></p>
      <button id="retry-action" type="button" class="primary" data-text="retry" hidden></button>
      <button id="cancel-action" type="button" data-text="cancel" hidden></button>
    </div>
    <div id="completion-view" hidden>
      <section id="success-page" role="status">
        <div class="success-art"><span class="halo"></span>${picture("velkor", "deviceAlt")}<svg class="check" viewBox="0 0 24 24" aria-hidden="true"><path d="m6 12.5 4 4 8-9"/></svg></div>
        <p class="eyebrow" data-text="successEyebrow"></p><h1 data-text="addedTitle"></h1>
        <p class="device-name"></p><p class="help" data-text="addedHelp"></p>
        <button id="view-devices" type="button" class="primary" data-text="viewDevices"></button>
      </section>
    </div>
  </div>
</div>`

/** These keep their real size while the drawing surface is scaled. In document order. */
export const UNSCALED = [
  "text-block",
  "qr-actions",
  "wifi-form",
  "final-form",
  "code-form",
  "notice",
  "retry-action",
  "cancel-action",
]
