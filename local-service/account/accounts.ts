import { remembered } from "../memory"
import { PEOPLE } from "../people"

/** Somebody's sign-in. It may exist before the service knows a user for it. */
export interface Account {
  uid: string
  email: string
  password: string | null
  displayName: string
  emailVerified: boolean
  createdAt: number
  lastLoginAt: number
}

/** Everybody signs in with the same password. */
export const PASSWORD = "grow-lights-on"

/** Has an account, but the service meets this person for the first time at sign-in. */
const NEWCOMER = {
  uid: "local-uid-newcomer",
  email: "newcomer@caldrimo.test",
  name: "Sam Newcomer",
}

export const accountsOf = remembered((): Account[] =>
  [...PEOPLE, NEWCOMER].map(({ uid, email, name }) => ({
    uid,
    email,
    displayName: name,
    password: PASSWORD,
    emailVerified: true,
    createdAt: Date.now() - 90 * 86_400_000,
    lastLoginAt: Date.now(),
  })),
)
