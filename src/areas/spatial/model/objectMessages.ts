/*
 * Turns the editor's object messages into checked operations and applies them to a room's list of
 * objects. readObjectMessage tests the form of a message against its rule and then whether it fits
 * the objects present; applyToObjects relies on that and builds a new list, leaving the old one
 * untouched. Both have to work on the same state of the list, or an id found free may be taken by
 * the time it is added.
 */
import { z } from "zod"
import { normalizeOutputBinding, type RoomObject } from "@/places/layout"
import { type MessageBody, nonBlank, vector } from "./messages"

const SCALE_TOLERANCE = 0.001

/**
 * The editor sends a scale for each axis while a room object has one number. [1, 1.0005, 1] lies
 * within the tolerance and becomes 1, the value of x.
 */
const transform = z.object({
  position: vector,
  rotation: vector,
  scale: vector
    .refine(({ x, y, z }) => {
      // Comparing least and greatest covers all three axes at once; both must lie between 0.01 and
      // 100.
      const [least, greatest] = [Math.min(x, y, z), Math.max(x, y, z)]
      return greatest - least <= SCALE_TOLERANCE && least >= 0.01 && greatest <= 100
    })
    .transform(({ x }) => x),
})

const objectId = nonBlank
/**
 * The message types and their operations derive from this table, and members that a rule doesn't
 * name are dropped.
 */
const rules = {
  "object.moved": z.object({ type: z.literal("object.moved"), objectId, transform }),
  "object.created": z
    .object({
      type: z.literal("object.created"),
      objectId,
      catalog: z.object({ assetId: nonBlank, pack: z.unknown().optional() }),
      transform,
    })
    .transform(({ catalog: { assetId, pack }, ...rest }) => ({
      ...rest,
      assetId,
      pack: pack === true,
    })),
  "object.duplicated": z.object({
    type: z.literal("object.duplicated"),
    objectId,
    sourceObjectId: nonBlank,
    transform,
  }),
  "object.deleted": z.object({ type: z.literal("object.deleted"), objectId }),
  "object.bound": z.object({
    type: z.literal("object.bound"),
    objectId,
    binding: z.unknown().transform((raw, context) => {
      // A binding that can't be normalized adds an issue, which makes the whole message fail;
      // z.NEVER is there for the type alone.
      const binding = normalizeOutputBinding(raw)
      if (binding) return binding
      context.addIssue("invalid binding")
      return z.NEVER
    }),
  }),
  "object.unbound": z.object({ type: z.literal("object.unbound"), objectId }),
  "object.air_role": z.object({
    type: z.literal("object.air_role"),
    objectId,
    airRole: z.enum(["IN", "OUT"]).nullable(),
  }),
}

export type ObjectMessageType = keyof typeof rules
/**
 * The form after the transforms: scale is a single number, and assetId and pack stand beside
 * objectId instead of inside catalog.
 */
export type ObjectOperation = z.infer<(typeof rules)[ObjectMessageType]>

export function isObjectMessage(type: string): type is ObjectMessageType {
  return Object.hasOwn(rules, type)
}

/** What the message asks for, or null where it doesn't fit the objects. */
export function readObjectMessage(
  type: ObjectMessageType,
  body: MessageBody,
  objects: readonly RoomObject[],
): ObjectOperation | null {
  const operation = rules[type].safeParse(body).data
  if (!operation) return null
  const present = objects.find(({ id }) => id === operation.objectId)
  switch (operation.type) {
    case "object.created":
      // An id in use is refused, since a second object with it would be changed together with the
      // first.
      return present ? null : operation
    case "object.duplicated":
      // A copy needs a free id and a source that is still there; the source may be locked.
      return !present && objects.some(({ id }) => id === operation.sourceObjectId)
        ? operation
        : null
    case "object.moved":
    case "object.deleted":
      // A lock prevents moving and deleting. Binding, unbinding and the air role fall to the
      // default case, which asks only that the object exists.
      return present && !present.locked ? operation : null
    default:
      return present ? operation : null
  }
}

/** The list itself comes back when the operation changes nothing. */
export function applyToObjects(objects: RoomObject[], operation: ObjectOperation): RoomObject[] {
  // Edits the object that the operation names; the others stay the same references in the new
  // list.
  const change = (edit: (object: RoomObject) => RoomObject) =>
    objects.map((object) => (object.id === operation.objectId ? edit(object) : object))
  const current = objects.find(({ id }) => id === operation.objectId)
  switch (operation.type) {
    case "object.moved":
      // Position, rotation and scale are replaced together, while parent, socket and the rest
      // stay.
      return change((object) => ({ ...object, ...operation.transform }))
    case "object.created":
      // The pack member is added only when true; spreading false adds nothing.
      return [
        ...objects,
        {
          id: operation.objectId,
          kind: "device",
          refId: operation.assetId,
          ...operation.transform,
          ...(operation.pack && { pack: true }),
        },
      ]
    case "object.duplicated": {
      const source = objects.find(({ id }) => id === operation.sourceObjectId)
      if (!source) return objects
      // The copy doesn't inherit the place on a parent or the air role. What remains, a binding
      // included, is taken over.
      const { parentId: _parent, socket: _socket, airRole: _role, ...copied } = source
      // Id, transform and lock come after the copied members to override them, so the copy of a
      // locked object can be moved.
      const copy = { ...copied, id: operation.objectId, ...operation.transform, locked: false }
      return [...objects, copy]
    }
    case "object.deleted":
      // Objects that stood on the deleted one stay in the room at their position and lose the link
      // to it; otherwise parentId would name an object that is gone.
      return objects
        .filter(({ id }) => id !== operation.objectId)
        .map((object) => (object.parentId === operation.objectId ? withoutParent(object) : object))
    case "object.bound": {
      const { deviceId, output } = operation.binding
      // Binding again to the same device and output returns the list itself, so a caller comparing
      // by identity sees no change.
      const isSame = current?.binding?.deviceId === deviceId && current.binding.output === output
      return isSame ? objects : change((object) => ({ ...object, binding: { deviceId, output } }))
    }
    case "object.unbound":
      return current?.binding ? change(({ binding: _, ...object }) => object) : objects
    case "object.air_role": {
      const { airRole } = operation
      // An absent role counts as null, so clearing the role of an object that has none changes
      // nothing.
      if ((current?.airRole ?? null) === airRole) return objects
      // A null role removes the member instead of storing null, which keeps the comparison above
      // simple.
      return change(({ airRole: _, ...object }) => (airRole ? { ...object, airRole } : object))
    }
  }
}

/**
 * Drops the socket together with the parent and leaves the position alone.
 */
function withoutParent({ parentId: _parent, socket: _socket, ...object }: RoomObject): RoomObject {
  return object
}
