import type { PlacedObject } from "./growRoom.ts"

const plants = (rows: number, columns: number, spacing: number): PlacedObject[] =>
  Array.from({ length: rows * columns }, (_, index) => ({
    id: `plant-${index + 1}`,
    assetId: "plant",
    position: [
      ((index % columns) - (columns - 1) / 2) * spacing,
      0,
      (Math.floor(index / columns) - (rows - 1) / 2) * spacing,
    ],
    rotationY: index,
  }))

const lamp = (id: string, x: number, y: number, deviceId: string): PlacedObject => ({
  id,
  assetId: "lamp",
  position: [x, y, 0],
  binding: { deviceId, output: "light_pct" },
})

/** A tent with four plants under one lamp. */
export const tent = (deviceId: string) => ({
  room: { width: 1.6, height: 2, depth: 1.6 },
  objects: [...plants(2, 2, 0.65), lamp("lamp-1", 0, 1.6, deviceId)],
})

/** A room with two rows of plants, two lamps and a fan in the corner. */
export const growRoom = (deviceId: string) => ({
  room: { width: 5, height: 2.5, depth: 4 },
  objects: [
    ...plants(3, 5, 0.85),
    lamp("lamp-1", -1.1, 2, deviceId),
    lamp("lamp-2", 1.1, 2, deviceId),
    {
      id: "fan-1",
      assetId: "fan",
      position: [2.1, 2.1, -1.7] as const,
      binding: { deviceId, output: "fan_out_pct" },
    },
  ],
})
