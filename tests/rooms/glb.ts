import type { BufferGeometry } from "three"

export interface GlbNode {
  name: string
  position?: readonly [x: number, y: number, z: number]
  rotationY?: number
  shape?: { geometry: BufferGeometry; color: readonly [r: number, g: number, b: number] }
  children?: GlbNode[]
}

const FLOAT = 5126
const UNSIGNED_INT = 5125

/** Writes the nodes as a binary glTF 2.0 file. */
export function writeGlb(roots: readonly GlbNode[]): Uint8Array<ArrayBuffer> {
  const chunks: Uint8Array[] = []
  const json = {
    asset: { version: "2.0" },
    scene: 0,
    scenes: [{ nodes: [] as number[] }],
    nodes: [] as object[],
    meshes: [] as object[],
    materials: [] as object[],
    accessors: [] as object[],
    bufferViews: [] as object[],
    buffers: [] as object[],
  }
  let length = 0

  function addAccessor(values: Float32Array | Uint32Array, type: "VEC3" | "SCALAR", more = {}) {
    const bytes = new Uint8Array(values.buffer, values.byteOffset, values.byteLength)
    json.bufferViews.push({ buffer: 0, byteOffset: length, byteLength: bytes.length })
    chunks.push(bytes)
    length += bytes.length
    return (
      json.accessors.push({
        bufferView: json.bufferViews.length - 1,
        componentType: values instanceof Float32Array ? FLOAT : UNSIGNED_INT,
        count: values.length / (type === "VEC3" ? 3 : 1),
        type,
        ...more,
      }) - 1
    )
  }

  function addMesh({ geometry, color }: NonNullable<GlbNode["shape"]>): number {
    geometry.computeBoundingBox()
    const { min, max } = geometry.boundingBox!
    const vectors = (name: string) => new Float32Array(geometry.getAttribute(name).array)
    const indices = geometry.index
      ? new Uint32Array(geometry.index.array)
      : Uint32Array.from({ length: geometry.getAttribute("position").count }, (_, index) => index)
    json.materials.push({
      pbrMetallicRoughness: { baseColorFactor: [...color, 1], metallicFactor: 0 },
    })
    const primitive = {
      attributes: {
        POSITION: addAccessor(vectors("position"), "VEC3", {
          min: min.toArray(),
          max: max.toArray(),
        }),
        NORMAL: addAccessor(vectors("normal"), "VEC3"),
      },
      indices: addAccessor(indices, "SCALAR"),
      material: json.materials.length - 1,
    }
    return json.meshes.push({ primitives: [primitive] }) - 1
  }

  function addNode({ name, position, rotationY, shape, children = [] }: GlbNode): number {
    const node = {
      name,
      ...(position && { translation: position }),
      ...(rotationY && { rotation: [0, Math.sin(rotationY / 2), 0, Math.cos(rotationY / 2)] }),
      ...(shape && { mesh: addMesh(shape) }),
      ...(children.length > 0 && { children: children.map(addNode) }),
    }
    return json.nodes.push(node) - 1
  }

  json.scenes[0]!.nodes = roots.map(addNode)
  json.buffers.push({ byteLength: length })
  return joinChunks(json, chunks, length)
}

function joinChunks(json: object, chunks: readonly Uint8Array[], length: number) {
  const text = new TextEncoder().encode(JSON.stringify(json))
  const jsonLength = Math.ceil(text.length / 4) * 4
  const file = new Uint8Array(12 + 8 + jsonLength + 8 + length)
  const view = new DataView(file.buffer)
  const words = [0x46546c67, 2, file.length, jsonLength, 0x4e4f534a]
  words.forEach((word, index) => {
    view.setUint32(index * 4, word, true)
  })
  file.fill(0x20, 20, 20 + jsonLength)
  file.set(text, 20)
  let at = 20 + jsonLength
  view.setUint32(at, length, true)
  view.setUint32(at + 4, 0x004e4942, true)
  at += 8
  for (const chunk of chunks) {
    file.set(chunk, at)
    at += chunk.length
  }
  return file
}
