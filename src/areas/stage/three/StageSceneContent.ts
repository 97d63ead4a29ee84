/*
 * Puts a loaded room model on a turntable, frames the camera for it and keeps the look, wall
 * fading and lamp levels attached to it. The constructor measures and centres the model first,
 * then applies the look, the walls and the lights in that order, because each step works on the
 * materials the one before left behind. After that `advance` runs once per drawn frame and
 * `setLevels` whenever outputs change. `dispose` undoes the steps in reverse, so the same model
 * can be staged again.
 */
import {
  Box3,
  DirectionalLight,
  Group,
  HemisphereLight,
  type PerspectiveCamera,
  Vector3,
} from "three"
import type { GLTF } from "three/addons/loaders/GLTFLoader.js"
import type { RoomSceneMeta } from "../model/roomSceneMeta"
import { attachLightFixtures } from "./lightFixtures"
import { findNodeByPath, readNodeNames } from "./nodes"
import { applyHologramLook, type StageLook } from "./stageLook"
import { attachWallFading } from "./wallFading"

export const FIELD_OF_VIEW = 35
const SPIN_PERIOD_S = 40
const MARGIN = 1.08
const VIEW_DIRECTION = new Vector3(0, 0.45, 1).normalize()

/** The room on its turntable, without the renderer that draws it. */
export class StageSceneContent {
  readonly group = new Group()
  readonly #turntable = new Group()
  readonly #gltf: GLTF
  readonly #centre: Vector3
  readonly #distance: number
  readonly #walls: ReturnType<typeof attachWallFading>
  readonly #lights: ReturnType<typeof attachLightFixtures>
  readonly #restoreLook: () => void
  #turn = 0

  constructor(gltf: GLTF, meta: RoomSceneMeta, look: StageLook) {
    this.#gltf = gltf
    const model = gltf.scene
    const names = readNodeNames(gltf)
    const find = (path: string) => findNodeByPath(model, path, names)
    const { centre, distance } = frameModel(gltf, meta)
    this.#centre = centre
    this.#distance = distance

    this.group.add(this.#turntable)
    this.#turntable.add(model)
    // Moves the middle of the room to the origin, which the turntable spins about and
    // `placeCamera` looks at.
    model.position.copy(centre).negate()

    this.#restoreLook =
      look.style === "hologram" ? applyHologramLook(model, look) : this.#addDaylight()
    // Must follow the look: the walls clone whatever materials and edge lines the meshes carry
    // now, and fade those clones.
    this.#walls = attachWallFading(meta, find)
    this.#lights = attachLightFixtures(meta, find, model, look)
  }

  #addDaylight(): () => void {
    const sky = new HemisphereLight("#ffffff", "#55505a", 1.2)
    const sun = new DirectionalLight("#ffffff", 1.6)
    sun.position.set(3, 6, 4)
    this.group.add(sky, sun)
    return () => {
      this.group.remove(sky, sun)
      sky.dispose()
      sun.dispose()
    }
  }

  placeCamera(camera: PerspectiveCamera): void {
    camera.position.copy(VIEW_DIRECTION).multiplyScalar(this.#distance)
    camera.far = 4 * this.#distance
    camera.lookAt(0, 0, 0)
    camera.updateProjectionMatrix()
  }

  setLevels(levels: ReadonlyMap<string, number>): void {
    this.#lights.setLevels(levels)
  }

  /** Turns by as much as `seconds` of spinning, then lets the walls follow the camera. */
  advance(seconds: number, yaw: number, camera: PerspectiveCamera): void {
    // A full turn takes 40 seconds, so a step of 0.1 s adds about 0.0157 radians, or 0.9 degrees.
    this.#turn += (seconds * 2 * Math.PI) / SPIN_PERIOD_S
    this.#turntable.rotation.y = this.#turn + yaw
    this.#gltf.scene.updateWorldMatrix(true, false)
    // Wall segments and centre are in model coordinates, so the camera is brought there too; the
    // clone is needed because `worldToLocal` overwrites its argument.
    this.#walls.update(this.#gltf.scene.worldToLocal(camera.position.clone()), this.#centre)
  }

  dispose(): void {
    this.#lights.detach()
    this.#walls.detach()
    this.#restoreLook()
    this.#turntable.remove(this.#gltf.scene)
    this.group.removeFromParent()
  }
}

/** Far enough that the whole room fits, whichever way it is turned. */
function frameModel({ scene }: GLTF, { bounds }: RoomSceneMeta) {
  // An earlier stage may have left the model shifted by its centre, which would distort the
  // measured box.
  scene.position.set(0, 0, 0)
  const box = bounds
    ? new Box3(new Vector3(...bounds.min), new Vector3(...bounds.max))
    : new Box3().setFromObject(scene)
  // Half the diagonal is the radius of a sphere that holds the room at every angle. A room of 4 x
  // 2 x 4 has diagonal 6 and radius 3, which gives a distance of 3 / sin(17.5°) x 1.08, about
  // 10.8. The floor of 0.01 keeps an empty box from giving distance 0.
  const radius = Math.max(box.getSize(new Vector3()).length() / 2, 0.01)
  const halfAngle = ((FIELD_OF_VIEW / 2) * Math.PI) / 180
  return {
    centre: box.getCenter(new Vector3()),
    distance: (radius / Math.sin(halfAngle)) * MARGIN,
  }
}
