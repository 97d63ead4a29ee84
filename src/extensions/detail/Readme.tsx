import type { Components } from "react-markdown"
import { FormattedText } from "@/core/markdown"
import { ErrorBoundary, keyboardScroll } from "@/core/ui"

/** Above this, reading the format would hold the page up for seconds. */
const LONGEST_WITH_FORMAT = 100_000

const ELEMENTS: Components = {
  // The app's own page title is the first heading.
  h1: ({ children }) => <h2 className="text-lg font-semibold">{children}</h2>,
  h2: ({ children }) => <h3 className="font-semibold">{children}</h3>,
  h3: ({ children }) => <h4 className="text-sm font-semibold">{children}</h4>,
  ul: ({ children }) => <ul className="list-disc space-y-1 pl-5">{children}</ul>,
  ol: ({ children }) => <ol className="list-decimal space-y-1 pl-5">{children}</ol>,
  // In place of the app, a phone would have no way back.
  a: ({ href, children }) =>
    // Any but a whole address would open the app itself again.
    href && /^[a-z]+:/i.test(href) ? (
      <a href={href} target="_blank" rel="noopener noreferrer" className="underline">
        {children}
      </a>
    ) : (
      children
    ),
  img: ({ src, alt }) => <img src={src} alt={alt ?? ""} className="max-w-full rounded-md" />,
  pre: ({ children }) => (
    <pre ref={keyboardScroll} className="overflow-x-auto rounded-md bg-muted p-3 text-xs">
      {children}
    </pre>
  ),
  table: ({ children }) => (
    <div ref={keyboardScroll} className="overflow-x-auto">
      <table className="text-left [&_td]:border-t [&_td]:py-1 [&_td]:pr-4 [&_th]:pr-4">
        {children}
      </table>
    </div>
  ),
}

export function Readme({ markdown }: { markdown: string }) {
  const plain = <p className="whitespace-pre-wrap">{markdown}</p>
  return (
    <section className="space-y-3 rounded-2xl border bg-card p-5 text-sm leading-relaxed break-words">
      {markdown.length > LONGEST_WITH_FORMAT ? (
        plain
      ) : (
        <ErrorBoundary fallback={plain}>
          <FormattedText text={markdown} elements={ELEMENTS} />
        </ErrorBoundary>
      )}
    </section>
  )
}
