import { readFileSync } from "node:fs"
import tailwindcss from "@tailwindcss/vite"
import react from "@vitejs/plugin-react"
import { defineConfig, type Plugin } from "vite"
import { hosts } from "./tests/hosts/devServerHosts.ts"

const service = process.env.LOCAL_SERVICE_URL ?? "http://127.0.0.1:4010"
const proxy = {
  "/api/v1": { target: service, ws: true },
  "/ai/v1": { target: service },
  "/identitytoolkit.googleapis.com": { target: service },
  "/securetoken.googleapis.com": { target: service },
  "/__local": { target: service },
  "/__controller": { target: service },
  "/map-tiles": { target: service },
  "/module-packages": { target: service },
}

// A shell that loads the files itself has no server root: it needs relative addresses, and the app
// then keeps its path in the fragment. A browser reloads deep paths, where relative ones would miss.
const base = process.env.CALDRIMO_HOST === "files" ? "./" : "/"

/** The font comes through CSS and the database in a worker: the build's own list misses both. */
const otherLicences: Plugin = {
  name: "other-licences",
  apply: "build",
  generateBundle() {
    const texts = {
      "font.txt": "@fontsource-variable/onest/LICENSE",
      "database.md": "@sqlite.org/sqlite-wasm/LICENSE.md",
    }
    for (const [name, text] of Object.entries(texts)) {
      const source = readFileSync(`node_modules/${text}`, "utf8")
      this.emitFile({ type: "asset", fileName: `licences/${name}`, source })
    }
  },
}

export default defineConfig({
  base,
  plugins: [react(), tailwindcss(), hosts(), otherLicences],
  resolve: { tsconfigPaths: true },
  worker: { format: "es" },
  optimizeDeps: { exclude: ["@sqlite.org/sqlite-wasm"] },
  cacheDir: process.env.CALDRIMO_CACHE,
  server: { port: 5173, proxy, hmr: process.env.CALDRIMO_HMR !== "off" },
  preview: { port: 4173, proxy },
  build: {
    target: "es2022",
    sourcemap: false,
    // The default lies in a dot folder, which Android's packaging leaves out.
    license: { fileName: "licences/packages.md" },
    // The start and the library of the 3D rooms are over the usual 500, and as small as they get.
    chunkSizeWarningLimit: 700,
    rolldownOptions: {
      // A directive that a dependency ships, and a saving that would load nothing less here.
      checks: { moduleLevelDirective: false, ineffectiveChunkOptimization: false },
      output: {
        codeSplitting: {
          // The first screen waits for two files instead of forty.
          groups: [
            { name: "en", test: /\/locales\/en\//, priority: 1 },
            { name: "start", tags: ["$initial"] },
          ],
        },
      },
      // Features are reached through one door each; the first screen needs little of what is behind.
      treeshake: { moduleSideEffects: [{ test: /\/src\/.*\.tsx?$/, sideEffects: false }] },
    },
  },
})
