const FENCE = /^ {0,3}(`{3,}|~{3,})/
const LIST_ITEM = /^(?:[-*+]|\d+[.)])\s/
/** A footnote's number and place depend on the whole text. */
const FOOTNOTE = /^ {0,3}\[\^[^\]\n]+\]:/m
const LINK_TARGET = /^ {0,3}\[([^\]\n]+)\]:[ \t]*\S.*$/gm

/** A list that is longer than this goes on in the next block. */
const LONG_LIST = 2000

/**
 * Cuts a formatted text where its parts don't depend on each other. The time that a text takes to
 * read grows with the square of its length: many short ones are read in a moment.
 */
export function markdownBlocks(text: string): string[] {
  if (FOOTNOTE.test(text)) return [text]
  const blocks: string[] = []
  let start = 0
  let at = 0
  let fence = ""
  let isAfterGap = false
  for (const line of text.split("\n")) {
    const isInList = LIST_ITEM.test(text.slice(start, start + 12))
    const isItem = LIST_ITEM.test(line)
    const isNext = isInList && isItem ? at - start > LONG_LIST : isAfterGap && /^\S/.test(line)
    if (!fence && isNext) {
      blocks.push(text.slice(start, at))
      start = at
    }
    const mark = FENCE.exec(line)?.[1] ?? ""
    if (!fence) fence = mark
    else if (mark.startsWith(fence) && line.trim() === mark) fence = ""
    isAfterGap = line.trim() === ""
    at += line.length + 1
  }
  blocks.push(text.slice(start))
  return withLinkTargets(blocks, text)
}

/** Links may name an address that is written elsewhere in the text. */
function withLinkTargets(blocks: string[], text: string): string[] {
  const targets = new Map(
    [...text.matchAll(LINK_TARGET)].map(([line, name]) => [`[${name}]`, line]),
  )
  if (targets.size === 0) return blocks
  return blocks.map((block) => {
    const named = block.match(/\[[^\]\n]+\]/g) ?? []
    const lines = [...new Set(named)].flatMap((name) => targets.get(name) ?? [])
    return [block, ...lines].join("\n\n")
  })
}
