/*
 * Finds objects of a loaded model by the node names written in its file. `readNodeNames` maps
 * objects to those names once, and `findNodeByPath` walks slash-separated paths with that map.
 */
import type { Object3D } from "three"
import type { GLTF } from "three/addons/loaders/GLTFLoader.js"

export type NodeNames = ReadonlyMap<Object3D, string>

/** The names in the file: the loader strips characters such as ":" from those of its objects. */
export function readNodeNames({ scene, parser }: GLTF): NodeNames {
  const nodes: { name?: string }[] = parser.json.nodes ?? []
  const names = new Map<Object3D, string>()
  scene.traverse((object) => {
    // Links the object back to its index in the file's node list; objects without one stay out of
    // the map.
    const index = parser.associations.get(object)?.nodes
    const name = index === undefined ? undefined : nodes[index]?.name
    if (name) names.set(object, name)
  })
  return names
}

export function findNodeByPath(
  scene: Object3D,
  path: string,
  names: NodeNames,
): Object3D | undefined {
  const [first, ...rest] = path.split("/")
  let found: Object3D | undefined
  scene.traverse((object) => {
    // The first segment may match at any depth, and the first match wins because `traverse` can't
    // be stopped early.
    if (!found && names.get(object) === first) found = object
  })
  // Each further segment looks at direct children only; one miss makes the whole result undefined.
  for (const name of rest) found = found?.children.find((child) => names.get(child) === name)
  return found
}
