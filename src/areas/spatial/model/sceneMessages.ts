import { z } from "zod"
import {
  findRetiredLabel,
  isMyListSlug,
  type ObjectLabel,
  type RoomConnection,
  type RoomScene,
  sceneLabelClashes,
} from "@/places/database"
import { type LabelOffer, type MessageBody, nonBlank, objectLabel } from "./messages"

const MOST_OF_ONE = 999

const shortText = nonBlank.refine((text) => text.length <= 200)
const endpoint = z.object({ objectId: nonBlank, port: shortText })
const newConnection = z
  .object({ connectionId: shortText, from: endpoint, to: endpoint })
  .refine(({ from, to }) => from.objectId !== to.objectId)

/** Each gives the scene after the message, the same one where nothing changes, or null to refuse. */
type SceneRule = (
  scene: RoomScene,
  body: MessageBody,
  isPresent: (objectId: string) => boolean,
) => RoomScene | null

const rules = {
  "object.labeled"(scene, { objectId, label }, isPresent) {
    const offer = objectLabel.safeParse(label).data
    if (!offer || typeof objectId !== "string" || !isPresent(objectId)) return null
    const given = scene.labels.find((active) => active.objectId === objectId)
    if (given) return isSameLabel(given, offer) ? scene : null
    return offerLabel(scene, objectId, offer)
  },
  "connection.created"(scene, body, isPresent) {
    const wanted = newConnection.safeParse(body).data
    if (!wanted || !isPresent(wanted.from.objectId) || !isPresent(wanted.to.objectId)) return null
    const { connectionId, from, to } = wanted
    const isOther = ({ id }: RoomConnection) => id !== connectionId
    if (!scene.connections.every(isOther)) return null
    const connection = {
      id: connectionId,
      fromObjectId: from.objectId,
      fromPort: from.port,
      toObjectId: to.objectId,
      toPort: to.port,
    }
    return {
      ...scene,
      connections: [...scene.connections, connection],
      retiredConnections: scene.retiredConnections.filter(isOther),
      ...(scene.deletedConnections && {
        deletedConnections: scene.deletedConnections.filter((id) => id !== connectionId),
      }),
    }
  },
  "connection.deleted"(scene, { connectionId }) {
    const id = nonBlank.safeParse(connectionId).data
    const isOther = (connection: RoomConnection) => connection.id !== id
    if (!id || [...scene.connections, ...scene.retiredConnections].every(isOther)) return null
    return {
      ...scene,
      connections: scene.connections.filter(isOther),
      retiredConnections: scene.retiredConnections.filter(isOther),
      deletedConnections: [...new Set([...(scene.deletedConnections ?? []), id])],
    }
  },
  "mylist.added"(scene, { slug }) {
    if (!isMyListSlug(slug)) return null
    const listed = quantityOf(scene, slug)
    return listed < MOST_OF_ONE ? withQuantity(scene, slug, listed + 1) : null
  },
  "mylist.removed"(scene, { slug }) {
    return isMyListSlug(slug) && quantityOf(scene, slug) ? withQuantity(scene, slug, 0) : null
  },
  "mylist.placed"(scene, { slug, objectId }, isPresent) {
    if (!isMyListSlug(slug) || typeof objectId !== "string" || !isPresent(objectId)) return null
    const listed = quantityOf(scene, slug)
    return listed ? withQuantity(scene, slug, listed - 1) : null
  },
} satisfies Record<string, SceneRule>

export type SceneMessageType = keyof typeof rules

export function isSceneMessage(type: string): type is SceneMessageType {
  return Object.hasOwn(rules, type)
}

export function applySceneMessage(
  type: SceneMessageType,
  ...args: Parameters<SceneRule>
): RoomScene | null {
  const rule: SceneRule = rules[type]
  return rule(...args)
}

export function isSameLabel(a: LabelOffer, b: LabelOffer): boolean {
  return a.label === b.label && a.prefix === b.prefix && a.seq === b.seq
}

/** Numbers are never given twice, not even after their object is gone. */
export function offerLabel(
  scene: RoomScene,
  objectId: string,
  offer: LabelOffer,
): RoomScene | null {
  const retired = findRetiredLabel(scene, objectId)
  const highest = scene.counters.find(({ prefix }) => prefix === offer.prefix)?.maxSeq ?? 0
  const isFree = retired ? isSameLabel(retired, offer) : offer.seq > highest
  if (!isFree || sceneLabelClashes(scene, objectId, offer)) return null
  const isOther = (label: ObjectLabel) => label.objectId !== objectId
  return {
    ...scene,
    labels: [...scene.labels.filter(isOther), { objectId, ...offer }],
    retired: scene.retired.filter(isOther),
    counters:
      highest < offer.seq
        ? [
            ...scene.counters.filter(({ prefix }) => prefix !== offer.prefix),
            { prefix: offer.prefix, maxSeq: offer.seq },
          ]
        : scene.counters,
  }
}

/** Keeps the label and the connections of a deleted object for its return. */
export function retireObject(scene: RoomScene, objectId: string): RoomScene {
  const label = scene.labels.find((active) => active.objectId === objectId)
  const touches = ({ fromObjectId, toObjectId }: RoomConnection) =>
    fromObjectId === objectId || toObjectId === objectId
  const cut = scene.connections.filter(touches)
  if (!label && cut.length === 0) return scene
  return {
    ...scene,
    labels: scene.labels.filter((active) => active !== label),
    retired: label
      ? [...scene.retired.filter((old) => old.objectId !== objectId), label]
      : scene.retired,
    connections: scene.connections.filter((connection) => !touches(connection)),
    retiredConnections: [...scene.retiredConnections, ...cut],
  }
}

function quantityOf({ myList = [] }: RoomScene, slug: string): number {
  return myList.find((item) => item.slug === slug)?.quantity ?? 0
}

function withQuantity(scene: RoomScene, slug: string, quantity: number): RoomScene {
  const { myList = [] } = scene
  if (!quantityOf(scene, slug)) return { ...scene, myList: [...myList, { slug, quantity }] }
  return {
    ...scene,
    myList: myList
      .map((item) => (item.slug === slug ? { slug, quantity } : item))
      .filter((item) => item.quantity > 0),
  }
}
