import { deviceKey, listDevices } from "@/core/deviceApi"
import { getAreasRepositories, openAreasAtBoot } from "@/places/runtime"

declare global {
  interface Window {
    createAreas(count: number): Promise<void>
  }
}

/** Gives the signed-in user that many areas and spreads the devices over them. */
window.createAreas = async (count) => {
  await openAreasAtBoot()
  const repositories = await getAreasRepositories()
  if (!repositories) throw new Error("The areas database isn't open")
  const devices = await listDevices()
  for (let area = 0; area < count; area++) {
    const room = await repositories.rooms.createRoom({ name: `Area ${area + 1}`, mode: "2d" })
    for (const device of devices.filter((_, index) => index % count === area)) {
      await repositories.rooms.assignDevice(room.id, deviceKey(device))
    }
  }
}
