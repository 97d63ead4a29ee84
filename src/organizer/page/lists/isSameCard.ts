import { replaceEqualDeep } from "@tanstack/react-query"

/** Reading the organizer again makes every item a new object, mostly with what it held before. */
export const isSameCard = <Card extends object>(before: Card, after: Card): boolean =>
  replaceEqualDeep(before, after) === before
