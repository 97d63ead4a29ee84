export { AreaSpatialTile } from "./AreaSpatialTile"
export {
  runSpatialSession,
  type SessionChanges,
  type SpatialSessionInput,
  type SpatialSessionResult,
} from "./spatialSession"
