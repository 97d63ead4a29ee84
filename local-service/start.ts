import { createServer } from "vite"
import { PASSWORD } from "./account/accounts"
import { PEOPLE } from "./people"
import { startService } from "./service"

// A second `npm start` beside the first gets ports of its own.
const service = await startService(Number(process.env.LOCAL_SERVICE_PORT ?? 4010)).catch(() =>
  startService(),
)
process.env.LOCAL_SERVICE_URL = service.url
process.env.VITE_ASSISTANT ??= "on"

const vite = await createServer({ clearScreen: false, logLevel: "warn" })
await vite.listen()
const address = vite.resolvedUrls?.local[0]

console.log(`
  Open      ${address}
  as phone  ${address}?host=phone
  desktop   ${address}?host=desktop      (back to the browser: ?host=browser)

  Sign in   ${PEOPLE[0]?.email}
            ${PASSWORD}
`)
