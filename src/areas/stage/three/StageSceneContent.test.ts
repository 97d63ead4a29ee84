import { readFileSync } from "node:fs"
import { type Mesh, type MeshBasicMaterial, type Object3D, PerspectiveCamera } from "three"
import { type GLTF, GLTFLoader } from "three/addons/loaders/GLTFLoader.js"
import { beforeEach, expect, it } from "vitest"
import { type RoomSceneMeta, validateRoomSceneMeta } from "../model/roomSceneMeta"
import tentMeta from "../preview/tent.json"
import { findNodeByPath, readNodeNames } from "./nodes"
import { StageSceneContent } from "./StageSceneContent"

let gltf: GLTF
let meta: RoomSceneMeta
const look = { style: "hologram", main: [239, 77, 104], glow: [249, 160, 63] } as const
const camera = new PerspectiveCamera(35)

beforeEach(async () => {
  const file = readFileSync("src/areas/stage/preview/tent.glb")
  const bytes = file.buffer.slice(file.byteOffset, file.byteOffset + file.byteLength)
  gltf = await new GLTFLoader().parseAsync(bytes, "")
  const check = validateRoomSceneMeta(tentMeta, "preview")
  if (!check.ok) throw new Error(check.reason)
  meta = check.meta
})

const find = (path: string) => findNodeByPath(gltf.scene, path, readNodeNames(gltf))
const opacityOf = (path: string) => ((find(path) as Mesh).material as MeshBasicMaterial).opacity
const describeTree = (object: Object3D): unknown => [
  (object as Mesh).material,
  object.visible,
  object.children.map(describeTree),
]

it("hides the walls before the camera, and brings them back as the room turns", () => {
  const content = new StageSceneContent(gltf, meta, look)
  content.placeCamera(camera)
  content.advance(0, 0, camera)
  const shown = () => [0, 1, 2, 3].map((wall) => find(`wall:${wall}`)?.visible)
  expect(shown()).toEqual([true, true, false, true])
  content.advance(0, Math.PI, camera)
  expect(shown()).toEqual([false, true, true, true])
})

it("lets a lamp glow as strongly as its output", () => {
  const content = new StageSceneContent(gltf, meta, look)
  content.setLevels(new Map([["lamp-1", 1]]))
  expect(opacityOf("object:lamp-1/panel")).toBeCloseTo(0.95)
  content.setLevels(new Map())
  expect(opacityOf("object:lamp-1/panel")).toBeCloseTo(0.15)
})

it.each(["hologram", "realistic"] as const)("leaves the model as it was after %s", (style) => {
  const before = describeTree(gltf.scene)
  const content = new StageSceneContent(gltf, meta, { ...look, style })
  content.setLevels(new Map([["lamp-1", 1]]))
  content.placeCamera(camera)
  content.advance(10, 0, camera)
  content.dispose()
  expect(describeTree(gltf.scene)).toEqual(before)
})
