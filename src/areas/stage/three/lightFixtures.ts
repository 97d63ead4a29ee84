/*
 * Turns output levels into visible light in the room. For each object bound to `light_pct` whose
 * node is found, it collects setters: its emitting meshes get a material of their own, or a
 * translucent box stands in when there are none, and the realistic look adds a point light.
 * `setLevels` feeds these setters with values from 0 to 1, and each change to the model pushes its
 * reversal onto a shared `undo` list that `detach` runs.
 */
import {
  Box3,
  BoxGeometry,
  type Material,
  Mesh,
  MeshBasicMaterial,
  MeshStandardMaterial,
  type Object3D,
  PointLight,
  Vector3,
} from "three"
import { rgbCss } from "@/areas/roomLook"
import type { RoomSceneMeta, RoomSceneObject } from "../model/roomSceneMeta"
import { materialsOf } from "./disposeModel"
import { meshesUnder, type StageLook } from "./stageLook"

type SetLevel = (level: number) => void

const WARM = rgbCss([255, 205, 160])

/** Lets the lamps of the room shine as strongly as the outputs they are bound to. */
export function attachLightFixtures(
  { objects }: RoomSceneMeta,
  find: (path: string) => Object3D | undefined,
  model: Object3D,
  look: StageLook,
) {
  const undo: (() => void)[] = []
  const fixtures = objects.flatMap((object): { objectId: string; controls: SetLevel[] }[] => {
    const node = object.binding?.output === "light_pct" ? find(object.node) : undefined
    if (!node) return []
    const emitters = emittersOf(object, find)
    const controls = emitters.length
      ? emitters.map((mesh) => lightUp(mesh, look, undo))
      : [addGlowBox(node, model, look, undo)]
    if (look.style === "realistic") controls.push(addPointLight(node, model, undo))
    return [{ objectId: object.objectId, controls }]
  })
  return {
    setLevels(levels: ReadonlyMap<string, number>) {
      for (const { objectId, controls } of fixtures) {
        // An object without a reported level counts as switched off.
        for (const setLevel of controls) setLevel(levels.get(objectId) ?? 0)
      }
    },
    detach() {
      // Last change first: if two objects share an emitter, the second one saved the first one's
      // material as its original, so only the reverse order ends at the real one.
      for (const restore of undo.reverse()) restore()
    },
  }
}

function emittersOf({ emit = [] }: RoomSceneObject, find: (path: string) => Object3D | undefined) {
  const roots = emit.flatMap((path) => find(path) ?? [])
  // Emitting paths may overlap, for instance a node and its child; the set keeps a mesh from being
  // lit twice for one object.
  return [...new Set(roots.flatMap(meshesUnder))]
}

function lightUp(mesh: Mesh, look: StageLook, undo: (() => void)[]): SetLevel {
  const original = mesh.material
  // Puts the material on the mesh and registers the way back together, so no replacement can be
  // left without its undo.
  const wear = <Kind extends Material>(material: Kind): Kind => {
    mesh.material = material
    undo.push(() => {
      mesh.material = original
      material.dispose()
    })
    return material
  }
  if (look.style === "hologram") {
    const glowing = wear(new MeshBasicMaterial({ color: rgbCss(look.glow), transparent: true }))
    return (level) => {
      // Even at level 0 the lamp stays faintly drawn at 0.15; full level gives 0.95.
      glowing.opacity = 0.15 + 0.8 * level
    }
  }
  const first = materialsOf(mesh)[0]
  // Cloned because other meshes may share the material and would glow too. A lamp with several
  // materials gets a single one, based on the first.
  const lit = wear(
    first instanceof MeshStandardMaterial ? first.clone() : new MeshStandardMaterial(),
  )
  lit.emissive.set(WARM)
  return (level) => {
    lit.emissiveIntensity = 2.5 * level
  }
}

function boxOf(node: Object3D, model: Object3D) {
  // The box is measured in world space, so matrices must be current. Only the centre is converted
  // back to model coordinates; the size stays as measured.
  model.updateWorldMatrix(true, true)
  const box = new Box3().setFromObject(node)
  const size = box.getSize(new Vector3())
  return { size, centre: model.worldToLocal(box.getCenter(new Vector3())) }
}

function addGlowBox(
  node: Object3D,
  model: Object3D,
  { style, glow }: StageLook,
  undo: (() => void)[],
): SetLevel {
  const { size, centre } = boxOf(node, model)
  const material = new MeshBasicMaterial({
    color: style === "hologram" ? rgbCss(glow) : WARM,
    transparent: true,
    depthWrite: false,
  })
  const box = new Mesh(new BoxGeometry(size.x, size.y, size.z), material)
  box.position.copy(centre)
  model.add(box)
  undo.push(() => {
    model.remove(box)
    box.geometry.dispose()
    material.dispose()
  })
  return (level) => {
    material.opacity = 0.45 * level
    // At level 0 the box is fully transparent, so it is skipped altogether.
    box.visible = level > 0
  }
}

function addPointLight(node: Object3D, model: Object3D, undo: (() => void)[]): SetLevel {
  // Starts dark, with no distance limit (0) and a falloff by the square of the distance (2).
  const light = new PointLight(WARM, 0, 0, 2)
  light.position.copy(boxOf(node, model).centre)
  model.add(light)
  undo.push(() => {
    model.remove(light)
    light.dispose()
  })
  return (level) => {
    light.intensity = 6 * level
  }
}
