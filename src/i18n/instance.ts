import {
  type BackendModule,
  createInstance,
  type i18n as I18next,
  type LanguageDetectorModule,
} from "i18next"
import { initReactI18next } from "react-i18next"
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
  detect: () => navigator.language,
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

// A language that couldn't be fetched shows English meanwhile.
globalThis.addEventListener?.("online", () => {
  void instance.changeLanguage(instance.language)
})

/** Resolves once the host's language is loaded; drawing earlier shows English for a moment. */
export const textsReady: Promise<void> = started.then(() => {})
