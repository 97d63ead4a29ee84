import { cleanup, render, screen, waitFor } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer, fakeToken } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import { Toaster } from "@/core/ui"
import WelcomePage from "./WelcomePage"

const user = {
  uid: "firebase-1",
  email: "ada@example.com",
  emailVerified: true,
  getIdToken: async () => "id-token",
  reload: async () => {},
}
const firebase = {
  auth: { currentUser: user },
  signInWithEmailAndPassword: vi.fn(async () => ({ user })),
  createUserWithEmailAndPassword: vi.fn(async () => ({ user })),
  updateProfile: vi.fn(async () => {}),
  sendEmailVerification: vi.fn(async () => {}),
}
const isSignInKept = vi.fn(async () => true)
vi.mock("@/core/session", async (original) => ({
  ...(await original<object>()),
  firebaseAuth: async () => firebase,
  isSignInKept: () => isSignInKept(),
}))

const session = {
  data: {
    user: { id: "u1", tenant_id: "t1", email: user.email },
    access_token: fakeToken("a"),
    refresh_token: "r",
  },
}

beforeEach(() => {
  user.emailVerified = true
  useAuthStore.getState().clearLocalSession()
  vi.clearAllMocks()
})

afterEach(cleanup)

const press = (name: string) => userEvent.click(screen.getByRole("button", { name }))

function open() {
  render(
    <>
      <WelcomePage />
      <Toaster />
    </>,
  )
}

async function signIn() {
  open()
  await userEvent.type(screen.getByLabelText("Email"), user.email)
  await userEvent.type(screen.getAllByLabelText("Password")[0]!, "Abcdefg1{Enter}")
}

async function register() {
  open()
  await press("New here? Create an account")
  await userEvent.type(screen.getByLabelText("Name"), "Ada")
  await userEvent.type(screen.getByLabelText("Email"), user.email)
  await userEvent.type(screen.getAllByLabelText("Password")[0]!, "Abcdefg1")
  await userEvent.type(screen.getByLabelText("Repeat password"), "Abcdefg1{Enter}")
}

it("registers a person whose account the service doesn't have yet", async () => {
  const sent = answerRequests(
    ({ line }): FakeAnswer =>
      line === "POST /auth/register"
        ? session
        : { status: 401, data: { detail: "Tenant t1 not found" } },
  )
  await signIn()
  await waitFor(() => expect(useAuthStore.getState().isAuthenticated).toBe(true))
  expect(useAuthStore.getState()).toMatchObject({ firebaseUid: "firebase-1", refreshToken: "r" })
  expect(sent.map(({ line, body }) => [line, body])).toEqual([
    ["POST /auth/firebase-token", { firebase_token: "id-token" }],
    ["POST /auth/register", { firebase_token: "id-token" }],
    ["PATCH /user/preferences", { language: "en" }],
  ])
})

it("shows the service's reason for any other refusal and keeps what was typed", async () => {
  const sent = answerRequests(() => ({ status: 401, data: { detail: "Account closed" } }))
  await signIn()
  await screen.findByText(/Account closed/)
  expect(sent).toHaveLength(1)
  expect(screen.getByLabelText("Email")).toHaveProperty("value", user.email)
})

it("says when a full device may not keep the sign-in", async () => {
  answerRequests(() => session)
  isSignInKept.mockResolvedValueOnce(false)
  await signIn()
  await screen.findByText(/may end when you close the app/)
})

it("asks for the verification first and signs in once it is done", async () => {
  const sent = answerRequests(() => session)
  user.emailVerified = false
  await signIn()
  await screen.findByText("Verify your email")
  expect(sent).toHaveLength(0)

  user.emailVerified = true
  await press("I've verified it")
  await waitFor(() => expect(useAuthStore.getState().isAuthenticated).toBe(true))
})

it("sends Firebase's own mail when the service can't, but not past a rate limit", async () => {
  let status = 500
  answerRequests(() => ({ status }))
  await register()
  await screen.findByText(/Verification email sent/)
  expect(firebase.sendEmailVerification).toHaveBeenCalledOnce()

  status = 429
  await press("Send the email again")
  await screen.findByText(/Too many attempts/)
  expect(firebase.sendEmailVerification).toHaveBeenCalledOnce()
})

it("leads somebody who has an account back to the sign-in", async () => {
  firebase.createUserWithEmailAndPassword.mockRejectedValueOnce(
    Object.assign(new Error("taken"), { code: "auth/email-already-in-use" }),
  )
  await register()
  await screen.findByText(/Account already exists/)
  expect(screen.getByLabelText("Email")).toHaveProperty("value", user.email)
  expect(screen.getAllByLabelText("Password")[0]).toHaveProperty("value", "")
  screen.getByRole("button", { name: "Sign in" })
})
