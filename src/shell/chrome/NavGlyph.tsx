/*
 * Draws the line icon for a navigation id from a table of SVG paths. Ids with the same shape share
 * a constant, and an id without an entry gets a plain circle, so an unfamiliar one still draws
 * something. The paths are stroked and not filled, in the current text colour, on a grid of 24 by
 * 24 units that the size scales.
 */
import type { SVGProps } from "react"

/**
 * Also the start of the inventory path. The part added there begins with an absolute M, so it
 * doesn't depend on where this path ends.
 */
const box = "M12 2.8 20.2 7.4v9.2L12 21.2l-8.2-4.6V7.4zM3.8 7.4 12 12l8.2-4.6M12 12v9.2"
const house = "M3 11.2 12 3.6l9 7.6M5.4 9.4v10.8h13.2V9.4M9.8 20.2v-5.8h4.4v5.8"
/**
 * The two h.01 strokes at the end are almost without length; the round line caps turn them into
 * dots.
 */
const room =
  "M4.5 6h15A2.5 2.5 0 0 1 22 8.5v7a2.5 2.5 0 0 1-2.5 2.5h-15A2.5 2.5 0 0 1 2 15.5v-7A2.5 2.5 0 0 1 4.5 6ZM8 12h.01M16 12h.01"
const bell = "M18 16.2H6l1.4-2.4V10a4.6 4.6 0 0 1 9.2 0v3.8zM10.2 19.2a2 2 0 0 0 3.6 0"
const speech =
  "M20.5 11.3c0 4-3.8 7.2-8.5 7.2-1.2 0-2.4-.2-3.4-.6L4 20l1.3-3.9a6.6 6.6 0 0 1-1.8-4.8c0-4 3.8-7.2 8.5-7.2s8.5 3.2 8.5 7.2Z"
const sun =
  "M12 9a3 3 0 1 1 0 6 3 3 0 0 1 0-6ZM12 2.8v2.7M12 18.5v2.7M2.8 12h2.7M18.5 12h2.7M5.5 5.5l1.9 1.9M16.6 16.6l1.9 1.9M5.5 18.5l1.9-1.9M16.6 7.4l1.9-1.9"
const steps = "M4 8.5h3.5L10 4.5h4l2.5 4H20M4 12h16M4 15.5h3.5l2.5 4h4l2.5-4H20"
const robot =
  "M6 11.5a6 6 0 0 1 12 0M6.5 11.5h11a2 2 0 0 1 2 2v4a2.5 2.5 0 0 1-2.5 2.5H7a2.5 2.5 0 0 1-2.5-2.5v-4a2 2 0 0 1 2-2ZM9 14.6h.01M15 14.6h.01M9.8 17.2c1.3.9 3.1.9 4.4 0"

/**
 * Any string is accepted as a key, so a misspelt id isn't caught by the types and shows up as the
 * circle.
 */
const PATHS: Record<string, string> = {
  overview: house,
  area: house,
  rooms: room,
  room,
  ombrix:
    "M4.5 3.5h4a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1h-4a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1ZM4.5 14.5h4a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1h-4a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1ZM15.5 14.5h4a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1h-4a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1ZM17.5 3.5v7M14.8 7.8l2.7 2.7 2.7-2.7",
  devices:
    "M5 3.5h5A1.5 1.5 0 0 1 11.5 5v14a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 19V5A1.5 1.5 0 0 1 5 3.5ZM16 9h3a1.5 1.5 0 0 1 1.5 1.5V19a1.5 1.5 0 0 1-1.5 1.5h-3a1.5 1.5 0 0 1-1.5-1.5v-8.5A1.5 1.5 0 0 1 16 9Z",
  organizer:
    "M6 5h12a2 2 0 0 1 2 2v11.5a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2ZM8.5 2.8v4M15.5 2.8v4M4 10h16M8 13.5h8M8 16.8h5",
  history: "M4.2 9A8.3 8.3 0 1 1 3.7 12.8M3.4 4.8 4.2 9l4.2-.8M12 7.5V12l3.2 2",
  shops: "M5.5 8h13l1 12.5h-15zM8.8 10.5V7a3.2 3.2 0 0 1 6.4 0v3.5",
  provisioning: "M5.5 3.5v17M5.5 3.5h5a4 4 0 0 1 0 8h-5M5.5 11.5h6a4.5 4.5 0 0 1 0 9h-6M20 9.5v5",
  admin:
    "M5 4.5h14a1.5 1.5 0 0 1 1.5 1.5v12a1.5 1.5 0 0 1-1.5 1.5H5A1.5 1.5 0 0 1 3.5 18V6A1.5 1.5 0 0 1 5 4.5ZM7.5 10h9M7.5 14h6",
  notifications: bell,
  alert: bell,
  settings: sun,
  setting: sun,
  experts:
    "M18.5 10V5.5a2 2 0 0 0-2-2h-10a2 2 0 0 0-2 2v13a2 2 0 0 0 2 2H11M8 8h7M8 12h3.5M16 13a3 3 0 1 1 0 6 3 3 0 0 1 0-6ZM18.2 18.2l2.6 2.6",
  chat: speech,
  "ai-chat": speech,
  extensions: box,
  extension: box,
  automation: steps,
  logic: steps,
  "logic-engine": steps,
  inventory: `${box}M7.8 5.2 16 9.8v4.4`,
  ai: robot,
  "ai-avatar": robot,
}

/**
 * Two half arcs of radius 7 around 12,12: from the top at y 5 down to y 19 and back.
 */
const plainCircle = "M12 5a7 7 0 1 1 0 14 7 7 0 0 1 0-14Z"

type NavGlyphProps = SVGProps<SVGSVGElement> & { id: string; size?: number }

/**
 * Attributes from the caller override the defaults above them, but aria-hidden comes last and
 * stays, so the button around a glyph needs a name of its own. Object.hasOwn keeps an id such as
 * "constructor" from finding an inherited member. The stroke scales with the size: at 20 its 1.7
 * units come out at about 1.4 pixels.
 */
export function NavGlyph({ id, size = 28, ...rest }: NavGlyphProps) {
  return (
    <svg
      viewBox="0 0 24 24"
      width={size}
      height={size}
      fill="none"
      stroke="currentColor"
      strokeWidth="1.7"
      strokeLinecap="round"
      strokeLinejoin="round"
      {...rest}
      aria-hidden="true"
    >
      <path d={Object.hasOwn(PATHS, id) ? PATHS[id] : plainCircle} />
    </svg>
  )
}
