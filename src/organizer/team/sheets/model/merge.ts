import type { TeamPayload } from "@/organizer/team/sync"
import { fieldValue, type TeamField } from "./fields"

/** Which version of a field stays: the team's, this device's, or what the user writes. */
export interface MergePick {
  choice: "server" | "incoming" | "custom"
  text: string
}

export type MergePicks = Record<string, MergePick>

const REQUIRED = ["name", "description", "content"]

export const firstPicks = (
  fields: readonly TeamField[],
  incoming: TeamPayload | null,
): MergePicks =>
  Object.fromEntries(
    fields.map(({ key }) => [
      key,
      { choice: "incoming", text: String(fieldValue(incoming, key) ?? "") },
    ]),
  )

/** Null when a field that no item can do without would be empty. */
export function mergePayloads(
  server: TeamPayload | null,
  incoming: TeamPayload | null,
  picks: MergePicks,
): TeamPayload | null {
  const chosen = Object.entries(picks).map(([key, { choice, text }]) => [
    key,
    choice === "custom" ? text : fieldValue(choice === "server" ? server : incoming, key),
  ])
  const isEmpty = chosen.some(
    ([key, value]) => REQUIRED.includes(key as string) && !String(value ?? "").trim(),
  )
  return isEmpty ? null : { ...(incoming ?? server), ...Object.fromEntries(chosen) }
}
