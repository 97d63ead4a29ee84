import { type ReactNode, useState } from "react"
import { Link, useParams } from "react-router"
import { Button, cn, PageHeader } from "@/core/ui"

// A feature shows its difficult states in a `….preview.tsx` file beside them: what `previews` names
// appears here under that name.
const modules = import.meta.glob<{ previews: Record<string, ReactNode> }>("/src/**/*.preview.tsx", {
  eager: true,
})

const pages = Object.entries(modules).map(([file, { previews }]) => ({
  name: file.replace(/^\/src\/|\.preview\.tsx$/g, ""),
  previews,
}))

export function PreviewPage() {
  const { "*": chosen } = useParams()
  const page = pages.find(({ name }) => name === chosen) ?? pages[0]
  const [phone, setPhone] = useState(false)
  return (
    <main className="mx-auto min-h-dvh max-w-5xl space-y-8 p-6">
      <PageHeader
        title="Preview"
        actions={
          <>
            <Button variant="outline" onClick={() => setPhone(!phone)}>
              {phone ? "Full width" : "Phone width"}
            </Button>
            <Button
              variant="outline"
              onClick={() => document.documentElement.classList.toggle("dark")}
            >
              Light / dark
            </Button>
          </>
        }
      />
      <nav className="flex flex-wrap gap-2">
        {pages.map(({ name }) => (
          <Button
            key={name}
            asChild
            size="sm"
            variant={name === page?.name ? "default" : "secondary"}
          >
            <Link to={`/preview/${name}`}>{name}</Link>
          </Button>
        ))}
      </nav>
      <div className={cn("space-y-8", phone && "max-w-[390px]")}>
        {Object.entries(page?.previews ?? {}).map(([title, content]) => (
          <section key={title}>
            <h2 className="mb-3 text-label text-muted-foreground">{title}</h2>
            {content}
          </section>
        ))}
      </div>
    </main>
  )
}
