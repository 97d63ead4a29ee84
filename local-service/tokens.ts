/*
 * Issues and reads HMAC-signed tokens in JWT form. issueToken signs the encoded header and claims,
 * and readToken computes that signature again before it looks at the kind and expiry.
 */
import { createHmac, randomUUID } from "node:crypto"

const HOUR_S = 3600
// Fixed, so that sessions outlive a restart of the service while somebody develops.
const SECRET = "local-service"

export interface TokenClaims {
  kind: "firebase" | "firebase-refresh" | "mail" | "access" | "refresh"
  sub: string
  /** Milliseconds, finer than `iat`: tokens issued in the same second as an expiry must differ. */
  issued: number
  iat: number
  exp: number
  jti: string
  [claim: string]: unknown
}

const encode = (value: unknown) => Buffer.from(JSON.stringify(value)).toString("base64url")
const signatureOf = (text: string) => createHmac("sha256", SECRET).update(text).digest("base64url")

export function issueToken(
  kind: TokenClaims["kind"],
  sub: string,
  claims: Record<string, unknown> = {},
): string {
  const issued = Date.now()
  const iat = Math.floor(issued / 1000)
  // In seconds like `iat`: 90 * 24 * 3600 = 7776000 for the two refresh kinds, 3600 for the
  // others.
  const lifetime = kind === "refresh" || kind === "firebase-refresh" ? 90 * 24 * HOUR_S : HOUR_S
  // The caller's claims are spread first, so they cannot replace the kind, subject or times set
  // after them.
  const body = `${encode({ alg: "HS256", typ: "JWT" })}.${encode({
    ...claims,
    kind,
    sub,
    issued,
    iat,
    exp: iat + lifetime,
    jti: randomUUID(),
  })}`
  return `${body}.${signatureOf(body)}`
}

export function readToken(token: string, kind: TokenClaims["kind"]): TokenClaims | null {
  // The last dot parts the signature from the signed text; without a dot, cut is -1 and the result
  // is null.
  const cut = token.lastIndexOf(".")
  const body = token.slice(0, cut)
  if (cut < 0 || signatureOf(body) !== token.slice(cut + 1)) return null
  const claims = JSON.parse(
    Buffer.from(body.split(".")[1] ?? "", "base64url").toString(),
  ) as TokenClaims
  return claims.kind === kind && claims.exp * 1000 > Date.now() ? claims : null
}
