import { join } from "node:path"
import type { Rolldown } from "vite"

/** Taken from the app instead of being packed into the module. */
const SHARED = {
  react: "OmbrixHost.React",
  "react-dom": "OmbrixHost.ReactDOM",
  "react/jsx-runtime": "OmbrixHost.jsxRuntime",
  "@tanstack/react-query": "OmbrixHost.ReactQuery",
}

/** Gives the module as one classic script. */
export async function buildModule(slug: string, version: string): Promise<string> {
  const { build } = await import("vite")
  const built = (await build({
    configFile: false,
    logLevel: "error",
    // Beside the development server, JSX would ask for a runtime that the app doesn't share.
    oxc: { jsx: { runtime: "automatic", development: false } },
    define: { MODULE_VERSION: JSON.stringify(version) },
    build: {
      write: false,
      rolldownOptions: {
        input: join(import.meta.dirname, slug, "main.tsx"),
        external: Object.keys(SHARED),
        output: { format: "iife", globals: SHARED },
      },
    },
  })) as Rolldown.RolldownOutput
  return built.output[0].code
}
