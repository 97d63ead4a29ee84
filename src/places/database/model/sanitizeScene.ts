import {
  bothEndsPresent,
  isMyListQuantity,
  isMyListSlug,
  type LabelCounter,
  type MyListItem,
  type ObjectLabel,
  type RoomConnection,
  type RoomScene,
  sameWordAndNumber,
} from "./scene"

/** How many incoming items of each kind were refused. */
export interface SceneDropCounts {
  myList: number
  labels: number
  counters: number
  connections: number
}

const MAX_LABEL_LENGTH = 40
const MAX_ID_LENGTH = 200

/** Checks an incoming scene against the layout's objects and the labels already given. */
export function sanitizeRoomScene(
  incoming: RoomScene,
  objectIds: ReadonlySet<string>,
  storedLabels: readonly ObjectLabel[],
  storedCounters: readonly LabelCounter[],
): { scene: RoomScene; dropped: SceneDropCounts } {
  const labelled = new Set(incoming.labels.map((label) => label.objectId))
  const revived = incoming.retired.filter(
    (label) => objectIds.has(label.objectId) && !labelled.has(label.objectId),
  )
  const labels = acceptLabels([...incoming.labels, ...revived], {
    objectIds,
    others: [...storedLabels, ...incoming.retired],
    counters: new Map(storedCounters.map(({ prefix, maxSeq }) => [prefix, maxSeq])),
  })
  const named = new Set(labels.map((label) => label.objectId))
  const retired = incoming.retired.filter((label) => !named.has(label.objectId))

  const validCounters = incoming.counters.flatMap((counter) => readCounter(counter) ?? [])
  const connections = acceptConnections(incoming, objectIds)
  const myList = incoming.myList && acceptMyList(incoming.myList)

  const revivedIds = new Set(revived.map((label) => label.objectId))
  const keptIncoming = labels.filter((label) => !revivedIds.has(label.objectId)).length
  return {
    scene: {
      labels,
      retired,
      counters: highestCounters([
        ...validCounters,
        ...countersOf([...labels, ...retired, ...storedLabels]),
      ]),
      connections: connections.active,
      retiredConnections: connections.retired,
      deletedConnections: connections.deleted,
      ...(myList && { myList }),
    },
    dropped: {
      labels: incoming.labels.length - keptIncoming,
      counters: incoming.counters.length - validCounters.length,
      connections:
        incoming.connections.length +
        incoming.retiredConnections.length -
        connections.active.length -
        connections.retired.length,
      myList: (incoming.myList?.length ?? 0) - (myList?.length ?? 0),
    },
  }
}

function shortText(value: unknown): string | undefined {
  if (typeof value !== "string") return undefined
  const text = value.trim()
  return text !== "" && text.length <= MAX_LABEL_LENGTH ? text : undefined
}

function isId(value: unknown): value is string {
  return typeof value === "string" && value !== "" && value.length <= MAX_ID_LENGTH
}

function readLabel(raw: ObjectLabel): ObjectLabel | undefined {
  const prefix = shortText(raw.prefix)
  const label = shortText(raw.label)
  if (!prefix || !label || !Number.isSafeInteger(raw.seq) || raw.seq < 1) return undefined
  return { objectId: raw.objectId, prefix, seq: raw.seq, label }
}

interface LabelRules {
  objectIds: ReadonlySet<string>
  others: readonly ObjectLabel[]
  counters: ReadonlyMap<string, number>
}

function acceptLabels(candidates: readonly ObjectLabel[], rules: LabelRules): ObjectLabel[] {
  const kept: ObjectLabel[] = []
  for (const raw of candidates) {
    const label = readLabel(raw)
    if (!label || !rules.objectIds.has(label.objectId)) continue
    const repeats = kept.some(
      (other) => other.objectId === label.objectId || sharesName(other, label),
    )
    if (!repeats && agreesWithGivenLabels(label, rules)) kept.push(label)
  }
  return kept
}

function sharesName(a: ObjectLabel, b: ObjectLabel): boolean {
  return a.label === b.label || sameWordAndNumber(a, b)
}

/** A label never changes once given, and a new one takes a number above all earlier ones. */
function agreesWithGivenLabels(label: ObjectLabel, { others, counters }: LabelRules): boolean {
  let given = false
  for (const other of others) {
    if (other.objectId !== label.objectId) {
      if (sharesName(other, label)) return false
      continue
    }
    if (other.label !== label.label || !sameWordAndNumber(other, label)) return false
    given = true
  }
  return given || label.seq > (counters.get(label.prefix) ?? 0)
}

function readCounter(raw: LabelCounter): LabelCounter | undefined {
  const prefix = shortText(raw.prefix)
  if (!prefix || !Number.isSafeInteger(raw.maxSeq) || raw.maxSeq < 0) return undefined
  return { prefix, maxSeq: raw.maxSeq }
}

function countersOf(labels: readonly ObjectLabel[]): LabelCounter[] {
  return labels.map(({ prefix, seq }) => ({ prefix, maxSeq: seq }))
}

function highestCounters(counters: readonly LabelCounter[]): LabelCounter[] {
  const highest = new Map<string, number>()
  for (const { prefix, maxSeq } of counters) {
    highest.set(prefix, Math.max(maxSeq, highest.get(prefix) ?? 0))
  }
  return [...highest]
    .map(([prefix, maxSeq]) => ({ prefix, maxSeq }))
    .sort((a, b) => a.prefix.localeCompare(b.prefix))
}

function acceptConnections(incoming: RoomScene, objectIds: ReadonlySet<string>) {
  const used = new Set<string>()
  const accept = (connection: RoomConnection) => {
    const { id, fromObjectId, fromPort, toObjectId, toPort } = connection
    const valid =
      isId(id) &&
      isId(fromPort) &&
      isId(toPort) &&
      !used.has(id) &&
      Boolean(fromObjectId) &&
      Boolean(toObjectId) &&
      fromObjectId !== toObjectId
    if (valid) used.add(id)
    return valid
  }
  const present = (connection: RoomConnection) => bothEndsPresent(connection, objectIds)
  const active = incoming.connections.filter(present).filter(accept)
  const revived = incoming.retiredConnections.filter(present).filter(accept)
  const retired = incoming.retiredConnections.filter((c) => !present(c)).filter(accept)
  const deleted = new Set(incoming.deletedConnections?.filter((id) => isId(id) && !used.has(id)))
  return { active: [...active, ...revived], retired, deleted: [...deleted] }
}

function acceptMyList(items: readonly MyListItem[]): MyListItem[] {
  const bySlug = new Map<string, MyListItem>()
  for (const { slug, quantity } of items) {
    if (isMyListSlug(slug) && isMyListQuantity(quantity) && !bySlug.has(slug)) {
      bySlug.set(slug, { slug, quantity })
    }
  }
  return [...bySlug.values()]
}
