type Write = (...values: unknown[]) => void

export interface Logger {
  log: Write
  debug: Write
  info: Write
  warn: Write
  error: Write
  scoped(scope: string): Logger
}

function createLogger(prefix: string): Logger {
  const writer =
    (level: "debug" | "info" | "warn" | "error"): Write =>
    (...values) =>
      globalThis.console?.[level](prefix, ...values)
  return {
    log: writer("info"),
    debug: writer("debug"),
    info: writer("info"),
    warn: writer("warn"),
    error: writer("error"),
    scoped: (scope) => createLogger(`[caldrimo:${scope}]`),
  }
}

export const logger = createLogger("[caldrimo]")
