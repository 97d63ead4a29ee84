/*
 * Holds the translation tables to the shape of the English one. The JSON files are loaded while
 * the module is evaluated and flattened into one map of dotted keys per language, on which the
 * tests then run language by language. English decides which keys and placeholders exist, while
 * coverage.json and daily.json decide how many of them another language must hold.
 */
import { describe, expect, it } from "vitest"
import coverage from "./coverage.json"
import daily from "./daily.json"

type Table = { [name: string]: string | Table }

/**
 * Eager loading gives the contents at once, so the tables are filled before describe.each lists
 * its cases.
 */
const files = import.meta.glob<Table>("./locales/*/*.json", { eager: true, import: "default" })

const tables: Record<string, Record<string, string>> = {}
for (const [path, content] of Object.entries(files)) {
  // "./locales/ro/nav.json" becomes "ro/nav", hence language "ro" and namespace "nav".
  const [language, namespace] = path.replace("./locales/", "").replace(".json", "").split("/")
  if (!language || !namespace) continue
  tables[language] ??= {}
  collect(namespace, content, tables[language])
}
const english = tables.en!

/**
 * Walks down to the texts and joins the names on the way: { a: { b: "x" } } under "nav" is stored
 * as "nav.a.b".
 */
function collect(path: string, value: string | Table, into: Record<string, string>) {
  if (typeof value === "string") into[path] = value
  else for (const [name, inner] of Object.entries(value)) collect(`${path}.${name}`, inner, into)
}

/**
 * Sorted, because word order may differ between languages; a placeholder used twice counts twice.
 */
const placeholders = (text: string) => [...text.matchAll(/\{\{(.*?)\}\}/g)].map((m) => m[1]).sort()

/**
 * A language holds whole namespaces, but for the keys and groups listed as missing, and of the others
 * at least what the daily screens show.
 */
function expectedKeys(language: keyof typeof coverage): string[] {
  const { namespaces, missing } = coverage[language] as { namespaces: string[]; missing: string[] }
  // The added dot keeps a gap to its own group: "nav.a" excuses "nav.a.b" but not "nav.ab".
  return Object.keys(english).filter(
    (key) =>
      (daily.includes(key) || namespaces.includes(key.split(".")[0]!)) &&
      !missing.some((gap) => key === gap || key.startsWith(`${gap}.`)),
  )
}

// Controllers that copy a fan need a word of explanation in Spanish only.
const extraKeys: Record<string, string[]> = { es: ["velkor_fan.exits.fan_follow_description"] }

// "One more alarm" needs no number in Italian.
const ownPlaceholders = ["it areas.board.hidden_alarms_one"]

// Texts that tell the reader which button to press, with the buttons they name.
const citations: [string, string[]][] = [
  [
    "settings.lan_sync.comparing_help",
    [
      "settings.lan_sync.code_same",
      "settings.lan_sync.code_different",
      "settings.lan_receive.sas_match",
    ],
  ],
  ["settings.lan_sync.comparing_waiting", ["settings.lan_receive.sas_match"]],
  ["settings.lan_receive.prepared.body", ["settings.lan_receive.prepared.apply"]],
  [
    "settings.lan_receive.waiting_help",
    ["settings.title", "settings.sections.lan_sync", "settings.lan_sync.start"],
  ],
  ["settings.lan_receive.unavailable_load", ["settings.sections.lan_receive"]],
]

it("covers exactly the languages that have a table", () => {
  expect(Object.keys(tables).sort()).toEqual(["en", ...Object.keys(coverage)].sort())
})

describe.each(Object.entries(tables))("%s", (language, table) => {
  it("holds the keys it should, and leaves the listed gaps to English", () => {
    const expected =
      language === "en" ? Object.keys(english) : expectedKeys(language as keyof typeof coverage)
    expect(Object.keys(table).sort()).toEqual([...expected, ...(extraKeys[language] ?? [])].sort())
  })

  it("has a clean text everywhere, with the placeholders of English", () => {
    // Collects the offending entries, so that a failure shows their keys and texts. Keys that
    // English lacks skip the placeholder check, as there is nothing to compare with.
    const faulty = Object.entries(table).filter(
      ([key, text]) =>
        !text.trim() ||
        /[\n\r\t]/.test(text) ||
        (key in english &&
          !ownPlaceholders.includes(`${language} ${key}`) &&
          `${placeholders(text)}` !== `${placeholders(english[key]!)}`),
    )
    expect(faulty).toEqual([])
  })

  it("names buttons by the text that stands on them", () => {
    for (const [key, buttons] of citations) {
      for (const button of buttons) {
        // A language that leaves the citing text to English has nothing to check.
        if (table[key]) expect(table[key]).toContain(table[button])
      }
    }
  })
})
