export { type AreaFileOps, areaFileOps } from "./areaFileOps"
export {
  getAreaBackgroundUrl,
  removeAreaBackground,
  removeAreaFiles,
  setAreaBackground,
} from "./backgrounds"
export { base64ToBlob, blobToBase64, blobToDataUrl, scaleImageToJpeg } from "./images"
export { localFileResolver } from "./localFileResolver"
export { areaOverviewDir, areaOverviewFileName } from "./model/areaPaths"
export { publishAreaOverview } from "./overview"
export { replaceFile } from "./replaceFile"
