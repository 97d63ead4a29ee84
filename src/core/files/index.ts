export { base64ToBlob, blobToBase64, blobToDataUrl } from "./contents"
export { scaleImageToJpeg } from "./images"
export { localFileResolver } from "./localFileResolver"
export { partPath, replaceFile } from "./replaceFile"
