import { memo, type ReactNode } from "react"
import type { Components } from "react-markdown"
import { FormattedText } from "@/core/markdown"
import { cn, ErrorBoundary, keyboardScroll } from "@/core/ui"

/** Only whole addresses: any other link would open the app itself again. */
function OutsideLink({ href, children }: { href?: unknown; children?: ReactNode }) {
  if (typeof href !== "string" || !/^[a-z]+:/i.test(href)) return children
  return (
    <a
      href={href}
      target="_blank"
      rel="noopener noreferrer"
      className="break-words text-primary underline underline-offset-2"
    >
      {children}
    </a>
  )
}

// What the assistant writes comes from outside: nothing of it loads by itself.
const ELEMENTS: Components = {
  a: ({ href, children, node }) =>
    // The way back from a footnote, which can't be followed here.
    node?.properties.dataFootnoteBackref === undefined && (
      <OutsideLink href={href}>{children}</OutsideLink>
    ),
  img: ({ src, alt }) => <OutsideLink href={src}>{alt || src}</OutsideLink>,
  pre: ({ children }) => children,
  code: ({ className, children }) =>
    className?.includes("language-") || String(children).includes("\n") ? (
      <pre ref={keyboardScroll} className="my-2 overflow-x-auto rounded-md bg-muted p-3 text-xs">
        <code className={className}>{children}</code>
      </pre>
    ) : (
      <code className="rounded bg-muted px-1 py-0.5 text-[0.9em] break-words">{children}</code>
    ),
  // Close to the bubble's edge, so that four columns fit on a phone.
  table: ({ children }) => (
    <div ref={keyboardScroll} className="-mx-2 my-2 overflow-x-auto">
      <table className="w-full border-collapse text-xs">{children}</table>
    </div>
  ),
  th: ({ children }) => (
    <th className="border px-1 py-1 text-left font-medium whitespace-nowrap sm:px-2">{children}</th>
  ),
  td: ({ children }) => <td className="border px-1 py-1 sm:px-2">{children}</td>,
}

const PROSE = [
  "text-sm leading-relaxed break-words [&>:first-child]:mt-0 [&>:last-child]:mb-0",
  "[&_p]:my-2 [&_ul]:my-2 [&_ul]:list-disc [&_ul]:pl-5 [&_ol]:my-2 [&_ol]:list-decimal [&_ol]:pl-5",
  "[&_li]:my-0.5 [&_h1]:mt-4 [&_h1]:mb-2 [&_h1]:font-semibold [&_h2]:mt-4 [&_h2]:mb-2 [&_h2]:font-semibold",
  "[&_h3]:mt-3 [&_h3]:mb-1 [&_h3]:font-medium [&_hr]:my-3",
  "[&_blockquote]:my-2 [&_blockquote]:border-l-2 [&_blockquote]:pl-3 [&_blockquote]:text-muted-foreground",
  // Quotes in quotes in quotes must not push the text out of the bubble.
  "[&_blockquote_blockquote_blockquote]:border-0 [&_blockquote_blockquote_blockquote]:pl-0",
]

const LONGEST_WITH_FORMAT = 100_000
/** Nobody writes so many quotes or lists in each other, and reading them would take minutes. */
const ENDLESS_NESTING = /^(?:[ \t]*(?:>|(?:[-*+]|\d+[.)])(?=[ \t]))){50}/m
/** So many bold or slanted beginnings, or brackets, before the first of them ends. */
const ENDLESS_EMPHASIS = /(?:(?<!\S)[*_~]+(?=\S)[^*_~]*){100}|(?:\[[^\][]*){100}|[*_~]{400}/

interface ChatMarkdownProps {
  content: string
  /** What follows the text, such as a caret, stands in its last line. */
  isGrowing?: boolean
}

export const ChatMarkdown = memo(function ChatMarkdown({
  content,
  isGrowing = false,
}: ChatMarkdownProps) {
  const plain = <span className="break-words whitespace-pre-wrap">{content}</span>
  const isEndless =
    content.length > LONGEST_WITH_FORMAT ||
    ENDLESS_NESTING.test(content) ||
    ENDLESS_EMPHASIS.test(content)
  if (isEndless) return plain
  return (
    // Its beginning tells one answer from another in the same place, which may be drawn again.
    <ErrorBoundary key={content.slice(0, 40)} fallback={plain}>
      <div className={cn(PROSE, isGrowing && "inline [&>p:last-child]:inline")}>
        <FormattedText text={content} elements={ELEMENTS} />
      </div>
    </ErrorBoundary>
  )
})
