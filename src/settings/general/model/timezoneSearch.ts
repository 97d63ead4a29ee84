import { isKnownTimezone, TIMEZONE_NAMES } from "@/core/preferences"

export const SUGGESTED_TIMEZONES = [
  "Europe/Madrid",
  "Europe/London",
  "Europe/Paris",
  "America/New_York",
  "America/Chicago",
  "America/Mexico_City",
  "America/Bogota",
  "America/Sao_Paulo",
  "America/Argentina/Buenos_Aires",
  "Asia/Dubai",
  "Asia/Kolkata",
  "Asia/Singapore",
  "Asia/Tokyo",
  "Australia/Sydney",
  "Pacific/Auckland",
]

/** City names in the interface's languages that the zone's own name doesn't hold. */
const TIMEZONE_ALIASES: Record<string, string[] | undefined> = {
  "Europe/London": ["londres", "londra", "londyn", "londýn", "лондон"],
  "Europe/Paris": ["parís", "parigi", "parijs", "paryż", "paříž", "párizs", "париж"],
  "Europe/Rome": ["roma"],
  "America/New_York": ["nueva york", "nuova york", "nowy jork", "nyc", "ню йорк"],
  "America/Mexico_City": [
    "ciudad de méxico",
    "città del messico",
    "mexiko-stadt",
    "miasto meksyk",
    "мехико",
  ],
  "America/Sao_Paulo": ["san pablo", "san paolo", "são paulo", "сао пауло"],
  "Asia/Dubai": ["dubái", "dubaï", "dubaj", "дубай"],
  "Asia/Kolkata": ["calcuta", "calcutta", "kalkutta", "kalkuta", "калкута"],
  "Asia/Singapore": ["singapur", "singapour", "szingapúr", "сингапур"],
  "Asia/Tokyo": ["tokio", "tóquio", "tokió", "токио"],
  "Australia/Sydney": ["sídney", "sidney", "сидней"],
  "Pacific/Auckland": ["auckland", "окленд"],
}

function fold(text: string): string {
  return text
    .normalize("NFD")
    .replace(/[\u0300-\u036f]/g, "")
    .replace(/_/g, " ")
    .toLowerCase()
}

function timezoneSearchText(zone: string): string {
  return [zone, ...(TIMEZONE_ALIASES[zone] ?? [])].map(fold).join(" ")
}

export function searchTimezones(query: string): string[] {
  const wanted = fold(query.trim())
  if (!wanted) return []
  return TIMEZONE_NAMES.filter((zone) => timezoneSearchText(zone).includes(wanted))
}

export function suggestedTimezones(current: string | undefined): string[] {
  return [...new Set([...(isKnownTimezone(current) ? [current] : []), ...SUGGESTED_TIMEZONES])]
}

/** "America/Argentina/Buenos_Aires" reads "Buenos Aires, Argentina". */
export function formatTimezoneName(zone: string): string {
  const parts = zone.replace(/_/g, " ").split("/")
  return parts.length > 2 ? `${parts.at(-1)}, ${parts.at(-2)}` : (parts.at(-1) ?? zone)
}

export function timezoneOffsetLabel(zone: string, at: Date): string | undefined {
  try {
    const parts = new Intl.DateTimeFormat("en-US", {
      timeZone: zone,
      timeZoneName: "longOffset",
    }).formatToParts(at)
    const offset = parts.find(({ type }) => type === "timeZoneName")?.value
    // Hosts differ in how they write the zero offset.
    return offset === "GMT" || offset === "GMT+00:00" ? "UTC" : offset
  } catch {
    return undefined
  }
}
