import { defineConfig } from "vitest/config"

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ["src/**/*.test.{ts,tsx}", "local-service/**/*.test.ts", "tests/hosts/**/*.test.ts"],
    environment: "happy-dom",
    silent: "passed-only",
    restoreMocks: true,
    unstubGlobals: true,
  },
})
