import { remembered, type World } from "../memory"
import { issueToken } from "../tokens"
import { accountsOf } from "./accounts"

export interface Mail {
  to: string
  subject: string
  lang: string
  link: string
  sent_at: string
}

export const mailsOf = remembered((): Mail[] => [])

const SUBJECTS = {
  "verify-email": "Confirm your e-mail address",
  "reset-password": "Choose a new password",
}

/** Nothing leaves this machine: the mail stands in the log and can be read by tests. */
export function sendMail(
  world: World,
  kind: keyof typeof SUBJECTS,
  to: string,
  lang: string,
  origin: string,
) {
  const account = accountsOf(world).find((candidate) => candidate.email === to)
  if (!account) return
  const code = issueToken("mail", account.uid, { purpose: kind })
  const link = `${origin}/__local/${kind}?code=${code}`
  mailsOf(world).push({
    to,
    subject: SUBJECTS[kind],
    lang,
    link,
    sent_at: new Date().toISOString(),
  })
  if (!process.env.VITEST) console.log(`Mail to ${to}: ${SUBJECTS[kind]}\n  ${link}`)
}
