import { getAreaBackgroundUrl, setAreaBackground } from "@/places/areaFiles"

declare global {
  interface Window {
    setPhoto(color: string): Promise<string>
    shownColor(): Promise<number[]>
  }
}

const ROW = "photo-row"
const files = {
  listRoomFiles: async () => {
    const path = localStorage.getItem(ROW)
    return path ? [{ kind: "background" as const, path }] : []
  },
  async setBackground(_areaId: string, path: string) {
    const previous = localStorage.getItem(ROW)
    localStorage.setItem(ROW, path)
    return previous
  },
}

window.setPhoto = async (color) => {
  const canvas = new OffscreenCanvas(2000, 1000)
  const context = canvas.getContext("2d")!
  context.fillStyle = color
  context.fillRect(0, 0, 2000, 1000)
  return setAreaBackground({ files }, "a1", await canvas.convertToBlob())
}

/** The size and colour of the area's photo, as the browser draws it. */
window.shownColor = async () => {
  const image = new Image()
  image.src = (await getAreaBackgroundUrl({ files }, "a1"))!
  await image.decode()
  const context = new OffscreenCanvas(1, 1).getContext("2d")!
  context.drawImage(image, 0, 0, 1, 1)
  const [red = 0, green = 0, blue = 0] = context.getImageData(0, 0, 1, 1).data
  return [image.naturalWidth, ...[red, green, blue].map((value) => Math.round(value / 255))]
}
