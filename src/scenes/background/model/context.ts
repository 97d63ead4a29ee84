export type TimeBand = "day" | "dusk" | "night"

export interface BackgroundContext {
  band: TimeBand
  holiday: "christmas" | null
  /** The scenes and the colour themes that take turns. */
  poolKeys: string[]
  themeNames: string[]
  overlays: "snow"[]
}

const SCENE_POOLS: Record<TimeBand, { keys: string[]; themes: string[] }> = {
  night: {
    keys: ["cosmic-saturn", "cosmic-ships", "cosmic-kittens", "snowy", "aurora", "chat"],
    themes: ["violet", "cyan", "green"],
  },
  dusk: {
    keys: ["day-sky", "cosmic-saturn", "snowy", "aurora", "organizer"],
    themes: ["orange", "rose"],
  },
  day: {
    keys: ["day-sky", "overview", "snowy", "aurora", "rooms"],
    themes: ["green", "cyan"],
  },
}

const HOLIDAY_SCENES = {
  christmas: { keys: ["christmas", "snowy"], themes: ["christmas"], overlays: ["snow" as const] },
}

const BACKGROUND_CONTEXT_HOURS = new Map([
  ["night", 23],
  ["day", 13],
  ["dusk", 7],
])

function timeBandOf(hour: number): TimeBand {
  if (hour >= 9 && hour <= 16) return "day"
  return hour >= 6 && hour <= 19 ? "dusk" : "night"
}

function holidayOf(date: Date): "christmas" | null {
  const isFestive = date.getMonth() === 11 && date.getDate() >= 10 && date.getDate() <= 30
  return isFestive ? "christmas" : null
}

export function buildBackgroundContext(date: Date): BackgroundContext {
  const band = timeBandOf(date.getHours())
  const holiday = holidayOf(date)
  const { keys, themes } = holiday ? HOLIDAY_SCENES[holiday] : SCENE_POOLS[band]
  const overlays = holiday ? HOLIDAY_SCENES[holiday].overlays : []
  return { band, holiday, poolKeys: keys, themeNames: themes, overlays }
}

/** The moment that the background is made for; a test page's address can ask for another one. */
export function backgroundNow(now: Date, search: string, buildForce?: string): Date {
  const query = new URLSearchParams(search)
  const isTest = query.get("e2e") === "1"
  const forced = (isTest ? query.get("bgctx") : null) ?? buildForce
  if (forced === "christmas") return new Date(2026, 11, 25, 22)

  const asked = isTest ? query.get("bghour") : null
  // An empty value is midnight; an absent one asks for nothing.
  const askedHour = asked === null ? Number.NaN : Number(asked)
  const hour = Number.isFinite(askedHour) ? askedHour : BACKGROUND_CONTEXT_HOURS.get(forced ?? "")
  const moment = new Date(now)
  if (hour !== undefined) moment.setHours(hour, 0, 0, 0)
  return moment
}
