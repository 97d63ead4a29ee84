/** A row of dashes below a table's head, or a rule between paragraphs. */
const RULE = /^[\s|:*_-]*[-*_]{3}[\s|:*_-]*$/
const TABLE_ROW = /^\s*\|.*\|\s*$/

/** What of a Markdown text is said aloud. Also takes a piece that begins or ends inside a mark. */
export function spokenText(markdown: string): string {
  return markdown
    .split("\n")
    .filter((line) => !RULE.test(line) && !/^\s*```/.test(line))
    .map((line) => (TABLE_ROW.test(line) ? spokenRow(line) : line))
    .map(withoutMarks)
    .join("\n")
    .trim()
}

const spokenRow = (line: string) =>
  `${line
    .split("|")
    .map((cell) => cell.trim())
    .filter(Boolean)
    .join(", ")}.`

const withoutMarks = (line: string) =>
  line
    .replace(/^\s*(?:>\s*)*(?:#{1,6}\s+|[-*+]\s+)?/, "")
    .replace(/!?\[([^\]]*)\]\([^)]*\)/g, "$1")
    .replace(/\*\*|__|~~|`/g, "")
    // Single ones only at a word's edge: "3 * 4" and "fan_in" keep theirs.
    .replace(/(^|[\s(])[*_](?=\S)/g, "$1")
    .replace(/(\S)[*_](?=$|[\s.,;:!?)])/g, "$1")
    .replace(/\s*\|\s*/g, ", ")
