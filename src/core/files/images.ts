import { scaledSize } from "./model/images"

export async function scaleImageToJpeg(
  image: Blob,
  longestSide: number,
  quality: number,
): Promise<Blob> {
  const bitmap = await createImageBitmap(image)
  try {
    const size = scaledSize(bitmap.width, bitmap.height, longestSide)
    return typeof OffscreenCanvas === "undefined"
      ? await encodeOnPage(bitmap, size, quality)
      : await encodeOffScreen(bitmap, size, quality)
  } finally {
    bitmap.close()
  }
}

interface Size {
  width: number
  height: number
}

/** JPEG has no transparency, and what was transparent would turn black. */
function drawOnWhite(
  context: CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D,
  bitmap: ImageBitmap,
): void {
  const { width, height } = context.canvas
  context.fillStyle = "#fff"
  context.fillRect(0, 0, width, height)
  context.drawImage(bitmap, 0, 0, width, height)
}

function encodeOffScreen(bitmap: ImageBitmap, { width, height }: Size, quality: number) {
  const canvas = new OffscreenCanvas(width, height)
  const context = canvas.getContext("2d")
  if (!context) throw new Error("sin contexto 2d en OffscreenCanvas")
  drawOnWhite(context, bitmap)
  return canvas.convertToBlob({ type: "image/jpeg", quality })
}

function encodeOnPage(bitmap: ImageBitmap, { width, height }: Size, quality: number) {
  const canvas = Object.assign(document.createElement("canvas"), { width, height })
  const context = canvas.getContext("2d")
  if (!context) throw new Error("sin contexto 2d en canvas")
  drawOnWhite(context, bitmap)
  return new Promise<Blob>((resolve, reject) => {
    canvas.toBlob(
      (blob) => (blob ? resolve(blob) : reject(new Error("canvas.toBlob devolvió null"))),
      "image/jpeg",
      quality,
    )
  })
}
