/*
 * Joins the figure lists into one lookup by id; if two figures shared an id, the later one would
 * win.
 */
import { ANIMALS } from "./animals"
import type { ParadeFigure } from "./figure"
import { FLYING } from "./flying"
import { PEOPLE } from "./people"
import { VEHICLES } from "./vehicles"
import { WEIRD } from "./weird"

export const PARADE_FIGURES: ReadonlyMap<string, ParadeFigure> = new Map(
  [...PEOPLE, ...ANIMALS, ...VEHICLES, ...FLYING, ...WEIRD].map((figure) => [figure.id, figure]),
)
