/*
 * Imitates the Firebase sign-in endpoints on top of the world's accounts. One route takes every
 * accounts:… call, picks the action by name and turns a Refusal into Firebase's error format. Most
 * actions find or create an account and return fresh tokens for it. A separate route trades the
 * refresh token for a new ID token.
 */
import { randomUUID } from "node:crypto"
import { Hono } from "hono"
import type { World } from "../memory"
import { issueToken, readToken } from "../tokens"
import { type Account, accountsOf } from "./accounts"
import { sendMail } from "./mail"

const PROVIDERS = { password: "password", google: "google.com" }

/**
 * Its message is the error code the client receives; other errors are rethrown by the route.
 */
class Refusal extends Error {}

/**
 * The login time must be set first, because the ID token derives auth_time from it.
 */
function signedIn(account: Account) {
  account.lastLoginAt = Date.now()
  return {
    localId: account.uid,
    email: account.email,
    displayName: account.displayName,
    registered: true,
    idToken: idTokenOf(account),
    refreshToken: issueToken("firebase-refresh", account.uid),
    expiresIn: "3600",
  }
}

/**
 * A null password marks an account that came through Google. auth_time is in seconds:
 * 1700000000123 ms becomes 1700000000.
 */
function idTokenOf(account: Account) {
  return issueToken("firebase", account.uid, {
    user_id: account.uid,
    email: account.email,
    email_verified: account.emailVerified,
    name: account.displayName,
    auth_time: Math.floor(account.lastLoginAt / 1000),
    firebase: { sign_in_provider: account.password === null ? "google.com" : "password" },
  })
}

/**
 * passwordHash merely tells that a password exists. The times go out as strings of milliseconds.
 */
function describe(account: Account) {
  const providerId = account.password === null ? PROVIDERS.google : PROVIDERS.password
  const { uid, email, displayName, emailVerified } = account
  return {
    localId: uid,
    email,
    displayName,
    emailVerified,
    passwordHash: account.password === null ? undefined : "hidden",
    providerUserInfo: [{ providerId, rawId: email, email, displayName }],
    createdAt: String(account.createdAt),
    lastLoginAt: String(account.lastLoginAt),
  }
}

/** The calls that the `firebase` library makes when it is pointed at an auth emulator. */
export function identityToolkit(world: World) {
  const routes = new Hono()
  const find = (email: unknown) =>
    accountsOf(world).find(
      (account) => account.email.toLowerCase() === String(email).trim().toLowerCase(),
    )
  const ofToken = (idToken: unknown) => {
    const claims = readToken(String(idToken), "firebase")
    const account = accountsOf(world).find((candidate) => candidate.uid === claims?.sub)
    if (!account) throw new Refusal("INVALID_ID_TOKEN")
    return account
  }

  // Without a password the address counts as confirmed, since the provider vouches for it; with
  // one it waits for the mail.
  const create = (email: string, password: string | null, displayName = ""): Account => {
    const account: Account = {
      uid: randomUUID(),
      email,
      password,
      displayName,
      emailVerified: password === null,
      createdAt: Date.now(),
      lastLoginAt: Date.now(),
    }
    accountsOf(world).push(account)
    return account
  }

  const actions: Record<string, (body: Record<string, unknown>, origin: string) => unknown> = {
    signUp({ email, password }) {
      if (find(email)) throw new Refusal("EMAIL_EXISTS")
      if (String(password).length < 6) throw new Refusal("WEAK_PASSWORD")
      return signedIn(create(String(email).trim(), String(password)))
    },
    signInWithPassword({ email, password }) {
      const account = find(email)
      if (!account || account.password !== password) throw new Refusal("INVALID_LOGIN_CREDENTIALS")
      return signedIn(account)
    },
    // There is no Google here: the credential's text simply names the person who signs in.
    signInWithIdp({ postBody }) {
      const credential = new URLSearchParams(String(postBody)).get("id_token") ?? ""
      const email = credential.includes("@") ? credential : "grower@caldrimo.test"
      const account = find(email) ?? create(email, null, email.split("@")[0])
      return { ...signedIn(account), providerId: PROVIDERS.google, rawUserInfo: "{}" }
    },
    lookup: ({ idToken }) => ({ users: [describe(ofToken(idToken))] }),
    update({ idToken, displayName, password }) {
      const account = ofToken(idToken)
      // Absent fields leave the account as it is. The changes come before signedIn(), so the new
      // ID token already carries the new name.
      if (typeof displayName === "string") account.displayName = displayName
      if (typeof password === "string") account.password = password
      return { ...describe(account), ...signedIn(account) }
    },
    delete({ idToken }) {
      // An invalid token throws inside ofToken() before splice runs, so the index is a real one.
      accountsOf(world).splice(accountsOf(world).indexOf(ofToken(idToken)), 1)
      return {}
    },
    sendOobCode({ requestType, email, idToken }, origin) {
      // A request without an address, such as one to confirm the current account, takes it from
      // the ID token.
      const to = email ? String(email) : ofToken(idToken).email
      const kind = requestType === "PASSWORD_RESET" ? "reset-password" : "verify-email"
      sendMail(world, kind, to, "en", origin)
      return { email: to }
    },
  }

  routes.post("/identitytoolkit.googleapis.com/v1/:call{accounts:.+}", async (c) => {
    // "accounts:signUp" is cut to "signUp"; a name without an action gets a 400.
    const action = actions[c.req.param("call").slice("accounts:".length)]
    if (!action) return c.json({ error: { code: 400, message: "OPERATION_NOT_ALLOWED" } }, 400)
    try {
      return c.json(action(await c.req.json(), new URL(c.req.url).origin) as object)
    } catch (error) {
      if (!(error instanceof Refusal)) throw error
      return c.json({ error: { code: 400, message: error.message } }, 400)
    }
  })
  routes.get("/identitytoolkit.googleapis.com/v2/passwordPolicy", (c) =>
    c.json({
      schemaVersion: 1,
      enforcementState: "OFF",
      customStrengthOptions: { minPasswordLength: 6 },
    }),
  )
  routes.get("/identitytoolkit.googleapis.com/v2/recaptchaConfig", (c) =>
    c.json({ recaptchaEnforcementState: [] }),
  )

  routes.post("/securetoken.googleapis.com/v1/token", async (c) => {
    // This endpoint takes a form body, unlike the JSON calls above.
    const refresh = String((await c.req.parseBody()).refresh_token)
    const claims = readToken(refresh, "firebase-refresh")
    const account = accountsOf(world).find((candidate) => candidate.uid === claims?.sub)
    if (!account) return c.json({ error: { code: 400, message: "TOKEN_EXPIRED" } }, 400)
    // Made without signedIn(), so the login time and auth_time stay those of the real sign-in. The
    // client gets its old refresh token back.
    const token = idTokenOf(account)
    return c.json({
      access_token: token,
      id_token: token,
      refresh_token: refresh,
      expires_in: "3600",
      token_type: "Bearer",
      user_id: account.uid,
      project_id: "local",
    })
  })
  return routes
}
