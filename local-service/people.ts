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

export interface User {
  id: string
  tenant_id: string
  uid: string
  email: string
  name: string
  role: "admin" | "member"
}

export type Preferences = Record<string, unknown>

export interface Consent {
  consent_type: string
  granted: boolean
  updated_at: string
  [member: string]: unknown
}

/** What the service keeps for one user beside the record it hands out. */
export interface UserFile {
  preferences: Preferences
  consents: Consent[]
  notifications: Notification[]
  /** Phones that receive push messages. */
  pushTokens: string[]
  termsDemanded: boolean
  /** Access tokens issued before this moment count as expired. */
  tokensValidFrom: number
  /** Every token issued before this moment is revoked. */
  revokedUntil: number
}

export interface Notification {
  id: string
  level: "info" | "warning" | "critical"
  event_type: string
  title: string
  body: string
  read_at: string | null
  created_at: string
}

export interface Mail {
  to: string
  subject: string
  lang: string
  link: string
  sent_at: string
}

export const DEFAULT_PREFERENCES: Preferences = {
  theme: "auto",
  language: "en",
  timezone: "Europe/Madrid",
  reduce_animations: false,
  overview_room_style: "hologram",
  overview_hologram_color: "logo",
  notif_info_enabled: true,
  notif_warning_enabled: true,
  notif_critical_enabled: true,
}

export function emptyFile(preferences: Preferences = {}): UserFile {
  return {
    preferences: { ...DEFAULT_PREFERENCES, ...preferences },
    consents: [],
    notifications: [],
    pushTokens: [],
    termsDemanded: false,
    tokensValidFrom: 0,
    revokedUntil: 0,
  }
}
