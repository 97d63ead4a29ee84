export { type AreaFileOps, areaFileOps } from "./areaFileOps"
export { areaOverviewDir, areaOverviewFileName } from "./areaPaths"
export {
  getAreaBackgroundUrl,
  removeAreaBackground,
  removeAreaFiles,
  setAreaBackground,
} from "./backgrounds"
export { publishAreaOverview } from "./overview"
