import { createServer } from "vite"
import { PASSWORD, PEOPLE } from "./seed"
import { startService } from "./service"

const service = await startService(Number(process.env.LOCAL_SERVICE_PORT ?? 4010))
process.env.LOCAL_SERVICE_URL = service.url

const vite = await createServer({ clearScreen: false })
await vite.listen()
const address = vite.resolvedUrls?.local[0]

console.log(`
  Caldrimo    ${address}
  Sign in     ${PEOPLE[0]?.email}   ${PASSWORD}
`)
