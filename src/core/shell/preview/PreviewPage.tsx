/*
 * Builds a page out of the preview files under /src: a section per module, headed by its shortened
 * path, and inside it a titled block per entry of its record.
 */
import { Fragment, type ReactNode } from "react"

/** A feature shows its difficult states here through a `….preview.tsx` file beside them. */
export type Previews = Record<string, ReactNode>

/**
 * An eager glob yields loaded modules rather than import functions, so rendering can read
 * `previews` at once.
 */
const modules = import.meta.glob<{ previews: Previews }>("/src/**/*.preview.tsx", { eager: true })

export function PreviewPage() {
  return (
    <main className="mx-auto max-w-5xl space-y-10 p-6">
      {Object.entries(modules).map(([file, { previews }]) => (
        <section key={file} className="space-y-4">
          <h2 className="text-title font-semibold">
            {file.replace(/^\/src\/|\.preview\.tsx$/g, "")}
          </h2>
          {Object.entries(previews).map(([title, content]) => (
            <Fragment key={title}>
              <h3 className="text-label text-muted-foreground">{title}</h3>
              {content}
            </Fragment>
          ))}
        </section>
      ))}
    </main>
  )
}
