import { z } from "zod"
import { normalizeOutputBinding } from "@/places/layout"

const MAX_MODEL_BYTES = 8 * 1024 * 1024
const SHORTEST_WALL = 0.001

const nonBlank = z.string().refine((text) => text.trim() !== "")
const point2 = z.tuple([z.number(), z.number()])
const point3 = z.tuple([z.number(), z.number(), z.number()])

const boundsRule = z
  .object({ min: point3, max: point3 })
  .refine(({ min, max }) => min.every((side, axis) => side <= max[axis]!))

const wallRule = z.object({
  node: z.string().regex(/^wall:\d+$/),
  /** The wall's footprint on the floor, as x and z. */
  segment: z
    .tuple([point2, point2])
    .refine(([[x0, z0], [x1, z1]]) => Math.hypot(x1 - x0, z1 - z0) >= SHORTEST_WALL),
})

const objectRule = z.object({
  objectId: nonBlank,
  assetId: nonBlank,
  /** Names of nodes inside each other, separated by "/". */
  node: nonBlank,
  binding: z.unknown().transform(normalizeOutputBinding).optional(),
  /** The nodes whose meshes light up. */
  emit: z
    .array(z.unknown())
    .transform((nodes) => nodes.flatMap((node) => nonBlank.safeParse(node).data ?? []))
    .optional()
    .catch(undefined),
  /** The wall it hangs on and fades with. */
  wall: z.string().optional().catch(undefined),
})

export type RoomSceneWall = z.infer<typeof wallRule>
export type RoomSceneObject = z.infer<typeof objectRule>

/** What is known about an area's saved 3D model. */
export interface RoomSceneMeta {
  contract: 1
  areaId: string
  exportedAt?: string
  glbSha256: string
  glbBytes: number
  textures?: boolean
  bounds?: z.infer<typeof boundsRule>
  walls: RoomSceneWall[]
  objects: RoomSceneObject[]
}

export type MetaRefusal = "meta_shape" | "contract" | "area" | "sha" | "bytes" | "too_big"

export type MetaCheck = { ok: true; meta: RoomSceneMeta } | { ok: false; reason: MetaRefusal }

export function validateRoomSceneMeta(raw: unknown, areaId: string): MetaCheck {
  const record = z.record(z.string(), z.unknown()).safeParse(raw).data
  if (!record) return { ok: false, reason: "meta_shape" }
  const { glbSha256, glbBytes, exportedAt, textures } = record
  const reason = refusalOf(record, areaId)
  if (reason) return { ok: false, reason }

  const walls = acceptEach(record.walls, wallRule, ({ node }) => node)
  const wallNodes = new Set(walls.map(({ node }) => node))
  const bounds = boundsRule.safeParse(record.bounds).data
  const meta: RoomSceneMeta = {
    contract: 1,
    areaId,
    ...(isDateText(exportedAt) && { exportedAt }),
    glbSha256: String(glbSha256).toLowerCase(),
    glbBytes: Number(glbBytes),
    ...(typeof textures === "boolean" && { textures }),
    ...(bounds && { bounds }),
    walls,
    objects: acceptEach(record.objects, objectRule, ({ objectId }) => objectId).map((object) =>
      object.wall && wallNodes.has(object.wall) ? object : { ...object, wall: undefined },
    ),
  }
  return { ok: true, meta }
}

function refusalOf(record: Record<string, unknown>, areaId: string): MetaRefusal | null {
  const { contract, glbSha256, glbBytes } = record
  if (contract !== 1) return "contract"
  if (record.areaId !== areaId) return "area"
  if (typeof glbSha256 !== "string" || !/^[0-9a-f]{64}$/i.test(glbSha256)) return "sha"
  if (!Number.isInteger(glbBytes) || Number(glbBytes) <= 0) return "bytes"
  return Number(glbBytes) > MAX_MODEL_BYTES ? "too_big" : null
}

const isDateText = (value: unknown): value is string =>
  typeof value === "string" && !Number.isNaN(Date.parse(value))

/** The entries that follow the rule, and of several with one key the first. */
function acceptEach<Entry>(
  raw: unknown,
  rule: z.ZodType<Entry>,
  keyOf: (entry: Entry) => string,
): Entry[] {
  const accepted = new Map<string, Entry>()
  for (const item of Array.isArray(raw) ? raw : []) {
    const entry = rule.safeParse(item).data
    if (entry && !accepted.has(keyOf(entry))) accepted.set(keyOf(entry), entry)
  }
  return [...accepted.values()]
}
