import { type ChildProcess, spawn } from "node:child_process"
import { randomInt } from "node:crypto"
import { createServer } from "node:net"
import { setTimeout as sleep } from "node:timers/promises"

export interface RunningApp {
  baseUrl: string
  stop: () => void
}

/** The mode decides which unfinished screens there are, and whether the local service is used. */
export async function buildApp(mode: "production" | "development", outDir: string): Promise<void> {
  const build = spawn("vite", ["build", "--mode", mode, "--outDir", outDir], {
    stdio: ["ignore", "ignore", "inherit"],
  })
  const code = await new Promise<number | null>((resolve) => build.on("close", resolve))
  if (code !== 0) throw new Error("The app doesn't build")
}

// Without this a signal ends the process before it has stopped its servers.
for (const name of ["SIGINT", "SIGTERM"] as const) process.once(name, () => process.exit(1))

/** Serves a build, with a local service of its own: no other run sees its changes. */
export async function startApp(outDir: string): Promise<RunningApp> {
  const [servicePort, appPort] = [await freePort(), await freePort()]
  const serviceUrl = `http://127.0.0.1:${servicePort}`
  const baseUrl = `http://localhost:${appPort}`
  const preview = ["preview", "--outDir", outDir, "--port", String(appPort), "--strictPort"]
  const children = [
    start("tsx", ["local-service/serve.ts"], { LOCAL_SERVICE_PORT: String(servicePort) }),
    // Several runs preview the same build at once; each closed page would print a broken connection.
    start("vite", [...preview, "--bypass-lock", "--logLevel", "silent"], {
      LOCAL_SERVICE_URL: serviceUrl,
    }),
  ]
  const stop = () => {
    process.off("exit", stop)
    children.forEach(stopChild)
  }
  process.on("exit", stop)
  try {
    await Promise.all([untilAnswers(serviceUrl), untilAnswers(baseUrl)])
  } catch (error) {
    stop()
    throw error
  }
  return { baseUrl, stop }
}

/** Below the ports that the system lends to connections: none of those takes it before its server. */
async function freePort(): Promise<number> {
  for (;;) {
    const port = randomInt(20_000, 32_000)
    if (await isFree(port)) return port
  }
}

function isFree(port: number): Promise<boolean> {
  return new Promise((resolve) => {
    const server = createServer()
    server.on("error", () => resolve(false))
    server.listen(port, () => server.close(() => resolve(true)))
  })
}

async function untilAnswers(url: string): Promise<void> {
  for (let tries = 0; tries < 600; tries++) {
    const answered = await fetch(url).then(
      () => true,
      () => false,
    )
    if (answered) return
    await sleep(100)
  }
  throw new Error(`${url} doesn't answer`)
}

function start(command: string, args: string[], env: Record<string, string>): ChildProcess {
  return spawn(command, args, {
    env: { ...process.env, ...env },
    stdio: ["ignore", "ignore", "inherit"],
    detached: true,
  })
}

function stopChild(child: ChildProcess): void {
  try {
    // Asked politely, a preview waits for connections that never end.
    if (child.pid) process.kill(-child.pid, "SIGKILL")
  } catch {
    // It has ended by itself.
  }
}
