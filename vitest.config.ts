import { defineConfig } from "vitest/config"

/** Node's own storage, on by default since version 25, hides the test page's. */
const WITHOUT_NODE_STORAGE = "--no-experimental-webstorage"

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ["src/**/*.test.{ts,tsx}", "local-service/**/*.test.ts", "tests/hosts/**/*.test.ts"],
    environment: "happy-dom",
    execArgv: process.allowedNodeEnvironmentFlags.has(WITHOUT_NODE_STORAGE)
      ? [WITHOUT_NODE_STORAGE]
      : [],
    setupFiles: "tests/patience.ts",
    silent: "passed-only",
    // The whole check runs beside the unit tests: a busy machine is no fault.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    restoreMocks: true,
    unstubGlobals: true,
  },
})
