const FENCE = /^ {0,3}(`{3,}|~{3,})/
const LIST_ITEM = /^(?:[-*+]|\d+[.)])\s/
/** A footnote's number and place depend on the whole text. */
const FOOTNOTE = /^ {0,3}\[\^[^\]\n]+\]:/m
const LINK_TARGET = /^ {0,3}(\[[^\]]+\]):[ \t]*\S/

/** A list that is longer than this goes on in the next block. */
const LONG_LIST = 2000
/** Many write it before every item: only the whole list knows the others' numbers. */
const NUMBER_ONE = /^1[.)]/

/**
 * Cuts a formatted text where its parts don't depend on each other. The time that a text takes to
 * read grows with the square of its length: many short ones are read in a moment.
 */
export function markdownBlocks(text: string): string[] {
  if (FOOTNOTE.test(text)) return [text]
  const blocks: string[] = []
  const targets = new Map<string, string>()
  let start = 0
  let at = 0
  let fence = ""
  let isAfterGap = false
  let isInList = false
  for (const line of text.split("\n")) {
    if (!fence) {
      const isItem = LIST_ITEM.test(line)
      const isNext: boolean =
        isInList && isItem
          ? at - start > LONG_LIST && !NUMBER_ONE.test(line)
          : isAfterGap && /^\S/.test(line)
      if (isNext) {
        blocks.push(text.slice(start, at))
        start = at
      }
      isInList = isItem || (isInList && !isNext)
      const name = LINK_TARGET.exec(line)?.[1]
      if (name) targets.set(name.toLowerCase(), line)
    }
    const mark = FENCE.exec(line)?.[1] ?? ""
    if (!fence) fence = mark
    else if (mark.startsWith(fence) && line.trim() === mark) fence = ""
    isAfterGap = line.trim() === ""
    at += line.length + 1
  }
  blocks.push(text.slice(start))
  return targets.size > 0 ? blocks.map((block) => withLinkTargets(block, targets)) : blocks
}

/** Links may name an address that is written elsewhere in the text. */
function withLinkTargets(block: string, targets: Map<string, string>): string {
  const named = block.toLowerCase().match(/\[[^\]\n]+\]/g) ?? []
  const lines = [...new Set(named)].flatMap((name) => targets.get(name) ?? [])
  // Before the block, whose last code may still grow.
  return [...lines, block].join("\n\n")
}
