import { extname } from "node:path"
import type { BrowserContext } from "playwright-core"
import { build } from "vite"

const TYPES: Record<string, string> = {
  ".js": "text/javascript",
  ".wasm": "application/wasm",
}

/** Serves a module of ours, with everything it imports, as a page of its own at `address`. */
export async function servePage(
  context: BrowserContext,
  address: string,
  entry: string,
): Promise<void> {
  const base = new URL(address).pathname
  const built = await build({
    configFile: false,
    logLevel: "error",
    // With the local service's address.
    mode: "development",
    base,
    resolve: { tsconfigPaths: true },
    worker: { format: "es" },
    build: {
      write: false,
      target: "es2022",
      rolldownOptions: { input: entry, output: { entryFileNames: "page.js" } },
    },
  })
  const files = new Map<string, string | Uint8Array>()
  for (const { output } of [built].flat() as { output: BuiltFile[] }[]) {
    for (const file of output) files.set(file.fileName, file.code ?? file.source ?? "")
  }
  await context.route(`${address}**`, async (route) => {
    const name = new URL(route.request().url()).pathname.slice(base.length)
    const body = files.get(name)
    await route.fulfill(
      body === undefined
        ? { contentType: "text/html", body: `<script type="module" src="${base}page.js"></script>` }
        : { contentType: TYPES[extname(name)], body: Buffer.from(body) },
    )
  })
}

interface BuiltFile {
  fileName: string
  code?: string
  source?: string | Uint8Array
}
