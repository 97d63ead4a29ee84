import { inspect } from "node:util"
import { toast } from "sonner"
import { beforeEach, describe, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { useTermsGateStore } from "@/core/terms"
import { client } from "./client"
import { isWebPageAnswer } from "./httpError"
import { beginV3LocalStage } from "./localStage"
import { answerRequests, type FakeAnswer, fakeToken, type SentRequest } from "./testing"

const ana = { id: "ana", tenant_id: "tent-1" }
const ben = { id: "ben", tenant_id: "tent-1" }
const OLD = fakeToken("old")
const NEW = fakeToken("new")
const REFUSED = { status: 401, data: { detail: "Could not validate credentials" } }

function signIn(user = ana, token = OLD) {
  useAuthStore.getState().setAuth(user, token, `refresh-of-${user.id}`, `fb-${user.id}`)
}

/** A service that refuses the old token and renews it. */
function expiringService(renewal: () => FakeAnswer | Promise<FakeAnswer>) {
  return answerRequests((request) => {
    if (request.line === "POST /auth/refresh") return renewal()
    return request.token === NEW ? { data: "shown" } : { status: 401 }
  })
}

const renewals = (sent: SentRequest[]) => sent.filter(({ line }) => line === "POST /auth/refresh")

beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {})
  vi.spyOn(console, "warn").mockImplementation(() => {})
  useAuthStore.getState().clearLocalSession()
  signIn()
})

describe("an expired token", () => {
  it("is renewed once for all requests that meet it", async () => {
    const sent = expiringService(async () => ({ data: { access_token: NEW } }))

    const answers = await Promise.all(["/a", "/b", "/c"].map((path) => client.get(path)))

    expect(answers.map(({ data }) => data)).toEqual(["shown", "shown", "shown"])
    expect(renewals(sent)).toHaveLength(1)
    expect(renewals(sent)[0]?.body).toEqual({ refresh_token: "refresh-of-ana" })
    expect(useAuthStore.getState()).toMatchObject({ token: NEW, refreshToken: "refresh-of-ana" })
  })

  it("is not renewed again for a refusal that arrives after the renewal", async () => {
    let refuseLate = () => {}
    const late = new Promise<void>((resolve) => {
      refuseLate = resolve
    })
    const sent = answerRequests(async ({ line, token }) => {
      if (line === "POST /auth/refresh") return { data: { access_token: NEW } }
      if (line === "GET /slow" && token === OLD) await late
      return token === NEW ? { data: "shown" } : { status: 401 }
    })
    const slow = client.get("/slow")
    await client.get("/quick")
    refuseLate()

    expect((await slow).data).toBe("shown")
    expect(renewals(sent)).toHaveLength(1)
  })

  it("is renewed apart for a request whose failure must keep the session", async () => {
    const sent = expiringService(() => ({ status: 403 }))

    await Promise.allSettled([
      client.get("/a", { __caldrimoPreserveSessionOnAuthFailure: true }),
      client.get("/b"),
    ])

    expect(renewals(sent)).toHaveLength(2)
  })

  it.each([
    ["a dead network", { status: 0 }, true],
    ["a failing service", { status: 503 }, true],
    ["a service that is asked too often", { status: 429, data: { detail: "Slow down" } }, true],
    ["an answer without a token", { data: "<html>" }, true],
    ["a hotel's sign-in page", { status: 403, data: "<html>" }, true],
    ["a gateway's refusal", { status: 401 }, true],
    ["a refusal", REFUSED, false],
    ["an invalid renewal token", { status: 400, data: { detail: "Invalid" } }, false],
  ])("that meets %s when renewed leaves the session as it should be", async (_, answer, isKept) => {
    expiringService(() => answer)

    await expect(client.get("/a")).rejects.toThrow()

    expect(useAuthStore.getState().isAuthenticated).toBe(isKept)
  })

  it("ends a session that can't be renewed", async () => {
    useAuthStore.getState().setAuth(ana, OLD)
    expiringService(() => ({}))

    await expect(client.get("/a")).rejects.toThrow("no-refresh-token")

    expect(useAuthStore.getState().isAuthenticated).toBe(false)
    expect(toast.getToasts()).toMatchObject([{ title: "Your session has ended. Sign in again." }])
  })

  it("ends the session when the renewed token is refused too, unless it must be kept", async () => {
    const refuseAll = () =>
      answerRequests(({ line }) =>
        line === "POST /auth/refresh" ? { data: { access_token: NEW } } : REFUSED,
      )
    refuseAll()
    await client.get("/a", { __caldrimoPreserveSessionOnAuthFailure: true }).catch(() => {})
    expect(useAuthStore.getState().isAuthenticated).toBe(true)

    await client.get("/a").catch(() => {})
    expect(useAuthStore.getState().isAuthenticated).toBe(false)
  })

  it("of the previous user neither renews nor ends the next user's session", async () => {
    const sent = answerRequests(async () => {
      signIn(ben, NEW)
      return { status: 401 }
    })

    await expect(client.get("/a")).rejects.toMatchObject({ response: { status: 401 } })

    expect(sent).toHaveLength(1)
    expect(useAuthStore.getState()).toMatchObject({ user: ben, token: NEW })
  })

  it("found by an AI call is left alone", async () => {
    const sent = expiringService(() => ({ data: { access_token: NEW } }))

    await expect(client.get("https://host/ai/v1/chat")).rejects.toThrow()

    expect(renewals(sent)).toHaveLength(0)
    expect(useAuthStore.getState().token).toBe(OLD)
  })
})

it("drops an answer that arrives for the previous user", async () => {
  answerRequests(async () => {
    signIn(ben, NEW)
    return { data: "ana's devices" }
  })

  await expect(client.get("/devices/mvp")).rejects.toThrow("auth-identity-changed")
})

it.each([
  ["by its type", { data: new Blob(), headers: { "content-type": "text/html; charset=utf-8" } }],
  ["by its text", { data: "\n<!doctype html><h1>Welcome to our hotel</h1>" }],
])("knows a web page in the service's place %s", async (_, answer) => {
  answerRequests(() => answer)

  const failure = await client.delete("/a").catch((error) => error)

  expect(isWebPageAnswer(failure)).toBe(true)
})

it("attaches only what looks like a token", async () => {
  const sent = answerRequests(() => ({}))
  await client.get("/a")
  useAuthStore.getState().setToken("no token")
  await client.get("/a")
  await client.post("/auth/firebase-token", {})

  expect(sent.map(({ token }) => token)).toEqual([OLD, undefined, undefined])
})

it("sends nothing while a controller's own network is in use, or for an area", async () => {
  const sent = answerRequests(() => ({}))
  const releaseFirst = beginV3LocalStage()
  const releaseSecond = beginV3LocalStage()
  releaseFirst()
  releaseFirst()
  await expect(client.get("/a")).rejects.toThrow("V3_LOCAL_STAGE_ACTIVE")
  releaseSecond()

  await expect(client.get("/rooms/1")).rejects.toThrow("local-only route: /rooms/1")
  expect(sent).toHaveLength(0)
  await client.get("/tags/by-entity/room/1")
  expect(sent).toHaveLength(1)
})

describe("a demand to accept the terms", () => {
  const demand = { status: 403, data: { detail: { error_code: "terms_reaccept_required" } } }
  const gate = () => useTermsGateStore.getState()

  it("holds requests until the user has accepted, then completes them", async () => {
    let accepted = false
    answerRequests(() => (accepted ? { data: "done" } : demand))
    const calls = Promise.all([client.post("/a", { value: 1 }), client.get("/b")])
    await vi.waitFor(() => expect(gate().open).toBe(true))

    accepted = true
    gate().accept()

    expect((await calls).map(({ data }) => data)).toEqual(["done", "done"])
    expect(gate().open).toBe(false)
  })

  it("fails the held requests with it when the user leaves", async () => {
    answerRequests(() => demand)
    const call = client.get("/a")
    await vi.waitFor(() => expect(gate().open).toBe(true))

    useAuthStore.getState().logout()

    await expect(call).rejects.toMatchObject({ response: { status: 403 } })
    expect(gate().open).toBe(false)
  })

  it("is passed on when it comes again, and at once by the calls that settle it", async () => {
    answerRequests(() => demand)
    await expect(client.put("/consent", {})).rejects.toThrow("403")
    await expect(client.get("/account/export")).rejects.toThrow("403")
    expect(gate().open).toBe(false)

    const call = client.get("/consents")
    await vi.waitFor(() => expect(gate().open).toBe(true))
    gate().accept()
    await expect(call).rejects.toThrow("403")
  })
})

it("shows neither token nor body in a failure that is logged", async () => {
  answerRequests(() => ({ status: 500, data: { detail: "broken" } }))

  const failure = await client.post("/auth/register", { password: "secret" }).catch((e) => e)

  const log = inspect(failure, { depth: 9 }) + JSON.stringify(failure)
  expect(log).toContain("/auth/register")
  expect(log).not.toMatch(/secret|header-of-token/)
  expect(failure.config.__caldrimoBoundIdentity).toMatchObject({ userId: "ana" })
})
