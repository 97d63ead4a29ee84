/*
 * Maps each key to the scene that is shown for it, and falls back to a default scene for keys it
 * doesn't know.
 */
import { aurora, christmas, daySky, kittens, saturn, ships, snowy } from "./ambient"
import type { TabScene } from "./scene"
import { chat } from "./tabs/chat"
import { DEFAULT_SCENE } from "./tabs/defaultScene"
import { devices } from "./tabs/devices"
import { extensions } from "./tabs/extensions"
import { history } from "./tabs/history"
import { inventory } from "./tabs/inventory"
import { organizer } from "./tabs/organizer"
import { overview } from "./tabs/overview"
import { rooms } from "./tabs/rooms"
import { settings } from "./tabs/settings"
import { shops } from "./tabs/shops"

export const TAB_SCENES: Partial<Record<string, TabScene>> = {
  overview,
  rooms,
  devices,
  shops,
  organizer,
  inventory,
  history,
  extensions,
  chat,
  settings,
  "cosmic-saturn": saturn,
  "cosmic-kittens": kittens,
  "cosmic-ships": ships,
  "day-sky": daySky,
  christmas,
  snowy,
  aurora,
}

/**
 * The own-key check keeps out names that every object inherits: without it, "toString" would give
 * a function instead of a scene.
 */
export const sceneOf = (key: string): TabScene =>
  (Object.hasOwn(TAB_SCENES, key) && TAB_SCENES[key]) || DEFAULT_SCENE
