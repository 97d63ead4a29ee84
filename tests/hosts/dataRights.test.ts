import { readdirSync, readFileSync } from "node:fs"
import { join } from "node:path"
import { QueryClientProvider } from "@tanstack/react-query"
import { act, renderHook, waitFor } from "@testing-library/react"
import { createElement, type ReactNode } from "react"
import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest"
import type { FakeAnswer } from "@/core/http/testing"
import { createDevice } from "./device"
import { newFolder } from "./newFolder"
import { type FakePhone, installPhone } from "./phone"

const ROBIN = { id: "robin", tenant_id: "tent-1" }
const GOOGLE = "google-uid-of-robin"
const DELETION = "/account/deletion"
const pending = { status: "pending", purge_at: "2026-02-01T00:00:00Z", request_id: "r1" }
const none = { status: "none", purge_at: null, request_id: null }

const folder = newFolder()
let phone: FakePhone

async function signedIn() {
  const { fakeToken } = await import("@/core/http/testing")
  const { useAuthStore } = await import("@/core/session")
  useAuthStore.getState().setAuth(ROBIN, fakeToken("robin"), "refresh", GOOGLE)
}

// The first load compiles every module it reaches.
beforeAll(async () => {
  const device = createDevice(folder)
  phone = installPhone((part, method, ...args) => device.call({ part, method, args }))
  await signedIn()
}, 60_000)

beforeEach(() => {
  phone.calls.length = 0
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
})

describe("asking for the account's deletion", () => {
  async function ask(uid: string, answer: (line: string) => FakeAnswer, whileProving = () => {}) {
    phone.plugins.FirebaseAuthentication!.signInWithGoogle = () => {
      whileProving()
      return { user: { uid } }
    }
    const { answerRequests } = await import("@/core/http/testing")
    const { appQueryClient } = await import("@/core/reads")
    const { useAccountDeletion } = await import("@/settings/deletion/useAccountDeletion")
    appQueryClient.clear()
    const sent = answerRequests(({ line }) => answer(line))
    const { result } = renderHook(useAccountDeletion, {
      wrapper: ({ children }: { children: ReactNode }) =>
        createElement(QueryClientProvider, { client: appQueryClient }, children),
    })
    await waitFor(() => expect(result.current.read.kind).not.toBe("unknown"))
    const failure = await act(() =>
      result.current.requesting.mutateAsync(undefined).then(
        () => null,
        (error: Error) => error.message,
      ),
    )
    return { failure, posts: sent.filter(({ line }) => line === `POST ${DELETION}`), result }
  }

  it("sends the fresh proof, once", async () => {
    const { posts, result } = await ask(GOOGLE, (line) => ({
      data: line.startsWith("POST") ? pending : none,
    }))
    expect(posts.map(({ body }) => body)).toEqual([
      { confirm: true, reauth_token: "fake-firebase-token" },
    ])
    await waitFor(() => expect(result.current.read).toMatchObject({ data: pending }))
  })

  it("refuses the proof of another account, and doesn't leave that one on the phone", async () => {
    const { failure, posts } = await ask("somebody-else", () => ({ data: none }))
    expect([failure, posts]).toEqual(["reauth-failed", []])
    expect(phone.callsOf("FirebaseAuthentication", "signOut")).toHaveLength(1)
  })

  it("sends no proof for somebody who has signed in meanwhile", async () => {
    const { useAuthStore } = await import("@/core/session")
    const { fakeToken } = await import("@/core/http/testing")
    const ben = { ...ROBIN, id: "ben" }
    const { failure, posts } = await ask(
      GOOGLE,
      () => ({ data: none }),
      () => useAuthStore.getState().setAuth(ben, fakeToken("ben"), "refresh", GOOGLE),
    )
    await signedIn()
    expect([failure, posts]).toEqual(["auth-identity-changed", []])
  })

  it("finds a deletion scheduled whose answer was lost", async () => {
    let stored = none as object
    const { failure, posts, result } = await ask(GOOGLE, (line) => {
      if (!line.startsWith("POST")) return { data: stored }
      stored = pending
      return { status: 0 }
    })
    expect([failure, posts.length]).toEqual([null, 1])
    await waitFor(() => expect(result.current.read).toMatchObject({ data: pending }))
  })

  it("doesn't claim that nothing is scheduled when nobody knows", async () => {
    let isLost = false
    const { failure, result } = await ask(GOOGLE, (line) => {
      isLost ||= line.startsWith("POST")
      return isLost ? { status: 0 } : { data: none }
    })
    expect(failure).toBe("Network Error")
    await waitFor(() => expect(result.current.read).toMatchObject({ outdated: true }))
  })
})

it.each([
  ["a hotel's sign-in page", { data: "<h1>Hello</h1>", headers: { "content-type": "text/html" } }],
  ["an answer without a status", { data: {} }],
])("takes %s for no news of a deletion", async (_case, answer) => {
  const { answerRequests } = await import("@/core/http/testing")
  const { appQueryClient } = await import("@/core/reads")
  const { useAccountDeletion } = await import("@/settings/deletion/useAccountDeletion")
  appQueryClient.clear()
  answerRequests(() => answer)
  const { result } = renderHook(useAccountDeletion, {
    wrapper: ({ children }: { children: ReactNode }) =>
      createElement(QueryClientProvider, { client: appQueryClient }, children),
  })
  await waitFor(() => expect(result.current.read.kind).toBe("failed"))
  await act(() => expect(result.current.requesting.mutateAsync(undefined)).rejects.toThrow())
  expect(result.current.read.kind).not.toBe("known")
})

describe("the data archive", () => {
  async function exported(status: number, content = "PK archive") {
    vi.stubGlobal("fetch", async () => new Response(content, { status }))
    const { requestDataExport, saveDataExport } = await import("@/settings/dataExport/dataExport")
    return requestDataExport().then(saveDataExport)
  }

  it("stays in the phone's documents when a full phone can't take the next one", async () => {
    await exported(200)
    const files = phone.plugins.Filesystem!
    const { writeFile } = files
    files.writeFile = async (options) => {
      await writeFile!({ ...options, data: btoa("PK") })
      throw new Error("disk full")
    }
    await expect(exported(200, "PK later archive")).rejects.toThrow("disk full")
    files.writeFile = writeFile!
    const documents = join(folder, "files/DOCUMENTS")
    expect(readdirSync(documents)).toEqual(["caldrimo_data_export.zip"])
    expect(readFileSync(join(documents, "caldrimo_data_export.zip"), "utf8")).toBe("PK archive")
  })

  it("leaves no file when a web page came in its place", async () => {
    await expect(exported(200, "<h1>Hello</h1>")).rejects.toThrow("export is no archive")
    expect(phone.callsOf("Filesystem", "writeFile")).toEqual([])
  })

  it("leaves no file when the service refuses it", async () => {
    await expect(exported(403)).rejects.toThrow("export request failed: 403")
    expect(phone.callsOf("Filesystem", "writeFile")).toEqual([])
  })
})
