import type { RoomSceneWall } from "./roomSceneMeta"

interface FloorPoint {
  x: number
  z: number
}

/** 1 for a wall behind the room, 0 for one between the camera and the room. */
export function wallVisibility(
  [[x0, z0], [x1, z1]]: RoomSceneWall["segment"],
  camera: FloorPoint,
  centre: FloorPoint,
): number {
  const length = Math.hypot(x1 - x0, z1 - z0)
  const distance = (p: FloorPoint) => ((x1 - x0) * (p.z - z0) - (z1 - z0) * (p.x - x0)) / length
  const inside = distance(centre)
  if (Math.abs(inside) < 0.001) return 1
  const away = Math.max(Math.hypot(camera.x - centre.x, camera.z - centre.z), 0.001)
  const angle = (Math.sign(inside) * distance(camera)) / away
  return Math.min(1, Math.max(0, (angle + 0.3) / 0.6))
}
