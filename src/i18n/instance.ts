import {
  type BackendModule,
  createInstance,
  type i18n as I18next,
  type LanguageDetectorModule,
} from "i18next"
import { initReactI18next } from "react-i18next"
import { isLocale } from "./isLocale"
import en from "./locales/en"

type Table = Record<string, unknown>

const tables = import.meta.glob<Table>(["./locales/*/index.ts", "!./locales/en/index.ts"], {
  import: "default",
})

// English is in the start bundle; every other language is a chunk that a change of language waits for.
const languageChunks: BackendModule = {
  type: "backend",
  init() {},
  read(language, _namespace, done) {
    const load = tables[`./locales/${language}/index.ts`]
    if (!load) return done(null, {})
    load().then(
      (table) => done(null, table),
      // Without a table, even an empty one, this language would never be asked for again.
      (error: Error) => done(error, {}),
    )
  },
}

const hostLanguage: LanguageDetectorModule = {
  type: "languageDetector",
  detect: () => (isLocale(navigator.language) ? navigator.language : "en"),
}

export const instance: I18next = createInstance()

const started = instance
  .use(languageChunks)
  .use(hostLanguage)
  .use(initReactI18next)
  .init({
    resources: { en: { translation: en } },
    partialBundledLanguages: true,
    fallbackLng: "en",
    nsSeparator: false,
    showSupportNotice: false,
    maxRetries: 0,
    interpolation: {
      escapeValue: false,
      // Names that people type may hold "$t(…)"; no text of ours nests another.
      nestingPrefix: "\u0000",
    },
    missingInterpolationHandler: (_text, placeholder) => placeholder[0],
    react: { useSuspense: false },
  })

/** False while a language shows English because its texts couldn't be fetched. */
export function hasTexts(language: string): boolean {
  return (
    !tables[`./locales/${language}/index.ts`] || instance.hasResourceBundle(language, "translation")
  )
}

let isChanging = false
/** The network came back while a language was still failing to load. */
let isAwaited = false
instance.on("languageChanging", () => {
  isChanging = true
})
instance.on("languageChanged", () => {
  isChanging = false
  if (isAwaited) fetchMissingTexts()
})

function fetchMissingTexts() {
  const { language } = instance
  isAwaited = isChanging
  if (isChanging || !language || hasTexts(language.split("-")[0]!)) return
  void instance.changeLanguage(language)
}
globalThis.addEventListener?.("online", fetchMissingTexts)
globalThis.document?.addEventListener("visibilitychange", fetchMissingTexts)

/** Resolves once the host's language is loaded; drawing earlier shows English for a moment. */
export const textsReady: Promise<void> = started.then(() => {})
