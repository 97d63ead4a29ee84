import type { Plugin } from "vite"
import { createDevice, type Device, isHostPath } from "./device.ts"
import { createLanNetwork } from "./lan/network.ts"

// The choice lasts as long as the tab, so that a reload or a link inside the app keeps it.
const CHOOSE_HOST = `
const asked = new URLSearchParams(location.search).get("host")
if (asked) sessionStorage.setItem("host", asked)
const host = sessionStorage.getItem("host")
if (host === "phone" || host === "desktop") {
  document.write('<script type="module" src="/tests/hosts/' + host + 'Page.ts"><\\/script>')
  // Two tabs would close each other's databases. A reloaded page waits until the old one is gone.
  window.hostIsMine = new Promise((hold, refuse) => {
    const signal = AbortSignal.timeout(3000)
    navigator.locks?.request("host-" + host, { signal }, () => {
      hold()
      return new Promise(() => {})
    }).catch(() => {
      document.body.textContent = "The fake " + host + " is open in another tab. Close that one, then reload."
      refuse(new Error("Open in another tab"))
    }) ?? hold()
  })
}
`

/** Lets the development server open the app as phone or desktop: add ?host=phone to the address. */
export function hosts(): Plugin {
  const network = createLanNetwork()
  const devices = new Map<string, Device>()
  function deviceOf(host: string): Device {
    const device = devices.get(host) ?? createDevice(`.cache/device/${host}`, { network })
    devices.set(host, device)
    return device
  }
  async function answerOf(path: string, body: string) {
    const [, host] = /^\/__host\/(phone|desktop)\//.exec(path) ?? []
    if (host) return deviceOf(host).answer(path, body)
    // A module's address doesn't tell whose page asks; both hosts install the same modules.
    const answer = await deviceOf("phone").answer(path, body)
    return answer.status === 200 ? answer : deviceOf("desktop").answer(path, body)
  }

  return {
    name: "fake-hosts",
    apply: "serve",
    configureServer(server) {
      server.middlewares.use(async (request, response, next) => {
        const path = request.url?.split("?")[0] ?? ""
        if (!isHostPath(path)) return next()
        // Other sites can't send JSON here without asking first.
        if (request.method === "POST" && request.headers["content-type"] !== "application/json") {
          response.statusCode = 415
          return response.end()
        }
        let body = ""
        for await (const chunk of request) body += chunk
        const answer = await answerOf(path, body)
        response.statusCode = answer.status
        response.setHeader("Content-Type", answer.type)
        // An updated module keeps its address.
        response.setHeader("Cache-Control", "no-cache")
        response.end(answer.body)
      })
    },
    transformIndexHtml: () => [{ tag: "script", children: CHOOSE_HOST, injectTo: "head-prepend" }],
  }
}
