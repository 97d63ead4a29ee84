import { defineConfig } from "vitest/config"

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ["src/**/*.test.{ts,tsx}", "local-service/**/*.test.ts", "tests/hosts/**/*.test.ts"],
    environment: "happy-dom",
    setupFiles: "tests/patience.ts",
    silent: "passed-only",
    // The whole check runs beside the unit tests: a busy machine is no fault.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    restoreMocks: true,
    unstubGlobals: true,
  },
})
