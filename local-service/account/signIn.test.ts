// @vitest-environment node
import { deleteApp, initializeApp } from "firebase/app"
import {
  connectAuthEmulator,
  createUserWithEmailAndPassword,
  getAuth,
  reload,
  signInWithEmailAndPassword,
} from "firebase/auth"
import { afterAll, beforeAll, beforeEach, expect, test } from "vitest"
import { serviceAt } from "../../tests/service"
import { type LocalService, startService } from "../service"

let service: LocalService
const app = initializeApp({ apiKey: "local", projectId: "local" })
const firebase = getAuth(app)

beforeAll(async () => {
  service = await startService()
  connectAuthEmulator(firebase, service.url, { disableWarnings: true })
})
beforeEach(() => serviceAt(service.url).reset())
afterAll(async () => {
  await deleteApp(app)
  await service.close()
})

async function post(path: string, body: object, token?: string) {
  const response = await fetch(`${service.url}/api/v1${path}`, {
    method: "POST",
    headers: { authorization: `Bearer ${token}` },
    body: JSON.stringify(body),
  })
  return { status: response.status, body: await response.json() }
}

const preferences = (token: string) =>
  fetch(`${service.url}/api/v1/user/preferences`, { headers: { authorization: `Bearer ${token}` } })

test("a known grower signs in, and an expired session is renewed", async () => {
  const { user } = await signInWithEmailAndPassword(
    firebase,
    "grower@caldrimo.test",
    "grow-lights-on",
  )
  const session = await post("/auth/firebase-token", { firebase_token: await user.getIdToken() })
  expect(session.body.user).toMatchObject({ email: "grower@caldrimo.test", role: "admin" })
  const { access_token, refresh_token } = session.body
  expect((await preferences(access_token)).status).toBe(200)

  await serviceAt(service.url).expireTokens("grower@caldrimo.test")
  expect((await preferences(access_token)).status).toBe(401)
  const renewed = await post("/auth/refresh", { refresh_token }, access_token)
  expect((await preferences(renewed.body.access_token)).status).toBe(200)

  await post("/auth/logout-global", {}, renewed.body.access_token)
  expect((await post("/auth/refresh", { refresh_token })).status).toBe(401)
})

test("a new grower confirms the address by mail and is registered with a tenant", async () => {
  const { user } = await createUserWithEmailAndPassword(firebase, "new@caldrimo.test", "Lamp-1234")
  expect(user.emailVerified).toBe(false)
  await post("/auth/send-verification-email", { email: "new@caldrimo.test", lang: "es" })
  const [mail] = await serviceAt(service.url).mails()
  await fetch(mail?.link ?? "")
  await reload(user)
  expect(user.emailVerified).toBe(true)

  const firebase_token = await user.getIdToken(true)
  const unknown = await post("/auth/firebase-token", { firebase_token })
  expect(unknown).toMatchObject({
    status: 401,
    body: { detail: expect.stringContaining("Missing tenant_id claim") },
  })
  const registered = await post("/auth/register", { firebase_token })
  expect(registered.body.user.tenant_id).toBeTruthy()
})

test("demanded terms stop every request until they are accepted", async () => {
  const { user } = await signInWithEmailAndPassword(
    firebase,
    "helper@caldrimo.test",
    "grow-lights-on",
  )
  const { body } = await post("/auth/firebase-token", { firebase_token: await user.getIdToken() })
  await serviceAt(service.url).demandTerms("helper@caldrimo.test")
  const refused = await preferences(body.access_token)
  expect([refused.status, await refused.json()]).toEqual([
    403,
    { detail: { error_code: "terms_reaccept_required" } },
  ])
  await fetch(`${service.url}/api/v1/consent`, {
    method: "PUT",
    headers: { authorization: `Bearer ${body.access_token}` },
    body: JSON.stringify({ items: [{ consent_type: "terms", granted: true }] }),
  })
  expect((await preferences(body.access_token)).status).toBe(200)
})
