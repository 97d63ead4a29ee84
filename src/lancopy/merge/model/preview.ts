/*
 * Compares an incoming copy with what the desktop holds and describes the outcome, without writing
 * anything. Rooms are matched by id, so a renamed room still counts as the same one. Lost labels
 * and retired scene items come from the same functions that the merge model provides, and the
 * names shown are those of the copy.
 */
import type {
  AreasCounts,
  LanDomain,
  LanIncomingDomain,
  LanIncomingSummary,
} from "@/lancopy/desktopLink"
import type { AreasRows, AreasSnapshot } from "@/places/database"
import { lostDesktopLabels } from "./labels"
import { retireOrphanedSceneItems } from "./retirement"

export interface RoomName {
  id: string
  name: string
}

export interface LostLabel {
  room: RoomName
  label: string
}

/**
 * In replaced, rooms carry the copy's name; in onlyOnDesktop, the desktop's.
 */
export interface LanDomainPreview {
  domain: LanDomain
  schema: number
  counts: AreasCounts
  replaced: RoomName[]
  added: RoomName[]
  onlyOnDesktop: RoomName[]
  missingBackgrounds: RoomName[]
  /**
   * Only items that were active and whose object is missing from a readable layout are counted.
   */
  droppedScene: { labels: number; connections: number }
  lostLabels: LostLabel[]
  /** Whether what the desktop has could be read; without it, the lists above say nothing. */
  compared: boolean
}

export interface LanPreview
  extends Pick<LanIncomingSummary, "sessionId" | "source" | "createdAt" | "warnings"> {
  domains: LanDomainPreview[]
}

/** What the desktop has now; null where it couldn't be read. */
export interface DesktopContent {
  rooms: RoomName[] | null
  labels: AreasRows["room_object_labels"] | null
}

/**
 * Without a readable copy, the list of domains stays empty, even when the summary announces areas.
 */
export function buildLanPreview(
  { sessionId, source, createdAt, warnings, domains }: LanIncomingSummary,
  copy: AreasSnapshot | null,
  desktop: DesktopContent,
): LanPreview {
  return {
    sessionId,
    source,
    createdAt,
    warnings,
    domains: domains.areas && copy ? [previewAreas(domains.areas, copy, desktop)] : [],
  }
}

function previewAreas(
  { schema, counts, files }: LanIncomingDomain,
  copy: AreasSnapshot,
  { rooms, labels }: DesktopContent,
): LanDomainPreview {
  // When the desktop's rooms couldn't be read, this set is empty and all arriving rooms land in
  // added; compared tells that case apart.
  const here = new Set(rooms?.map(({ id }) => id))
  const arriving = copy.rooms.map(({ id, name }) => ({ id, name }))
  const arrivingIds = new Set(arriving.map(({ id }) => id))
  return {
    domain: "areas",
    schema,
    counts,
    replaced: arriving.filter(({ id }) => here.has(id)),
    added: arriving.filter(({ id }) => !here.has(id)),
    onlyOnDesktop: (rooms ?? []).filter(({ id }) => !arrivingIds.has(id)),
    missingBackgrounds: files
      .filter(({ missing }) => missing)
      .map(({ roomId = "" }) => roomNamed(copy, roomId)),
    droppedScene: retireOrphanedSceneItems(copy).retired,
    lostLabels: labels ? findLostLabels(copy, labels) : [],
    compared: rooms !== null && labels !== null,
  }
}

export function findLostLabels(
  copy: AreasRows,
  desktop: AreasRows["room_object_labels"],
): LostLabel[] {
  return lostDesktopLabels(copy, desktop).map(({ room_id, label }) => ({
    room: roomNamed(copy, room_id),
    label,
  }))
}

/**
 * An id that the copy doesn't have gets an empty name, so a file without a roomId still yields an
 * entry.
 */
function roomNamed({ rooms }: AreasRows, id: string): RoomName {
  return { id, name: rooms.find((room) => room.id === id)?.name ?? "" }
}
