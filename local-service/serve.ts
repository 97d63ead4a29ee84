import { startService } from "./service"

const port = Number(process.env.LOCAL_SERVICE_PORT ?? 4010)
const { url } = await startService(port)
console.log(`Local service: ${url}`)
