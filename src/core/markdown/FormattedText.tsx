import { memo, useDeferredValue } from "react"
import Markdown, { type Components } from "react-markdown"
import remarkGfm from "remark-gfm"
import { markdownBlocks } from "./model/blocks"

const EXTENDED_SYNTAX = [remarkGfm]
/** A block of this length takes a good part of a second; code alone is read quickly. */
const LONGEST_BLOCK = 10_000
const AT_ONCE = 10_000

interface FormattedTextProps {
  text: string
  elements: Components
}

export function FormattedText({ text, elements }: FormattedTextProps) {
  // A long text stands there as it was written until it is read, and holds nothing up meanwhile.
  const isRead = useDeferredValue(true, text.length <= AT_ONCE)
  if (!isRead) return <p className="whitespace-pre-wrap">{text}</p>
  return markdownBlocks(text).map((block, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a text grows at its end, and blocks hold no state.
    <Block key={index} text={block} elements={elements} />
  ))
}

// While a text grows, only its last block is read again.
const Block = memo(function Block({ text, elements }: FormattedTextProps) {
  if (text.length > LONGEST_BLOCK && !/^(`{3}|~{3})/.test(text)) {
    return <p className="whitespace-pre-wrap">{text}</p>
  }
  return (
    <Markdown remarkPlugins={EXTENDED_SYNTAX} components={elements}>
      {text}
    </Markdown>
  )
})
