export type { DeviceCacheEntry, DeviceCacheRepository, DeviceMeta } from "./deviceCache"
export {
  AREA_ICONS,
  type AreaIcon,
  DEFAULT_AREA_ICON,
  isAreaIcon,
} from "./model/areaIcons"
export { type SceneDropCounts, sanitizeRoomScene } from "./model/sanitizeScene"
export {
  EMPTY_ROOM_SCENE,
  findRetiredLabel,
  isMyListQuantity,
  isMyListSlug,
  type LabelCounter,
  type MyListItem,
  type ObjectLabel,
  type RoomConnection,
  type RoomScene,
  reconcileSceneWithObjects,
  sceneLabelClashes,
} from "./model/scene"
export { type AreasRepositories, createAreasRepositories } from "./repositories"
export type { RoomFile, RoomFileKind, RoomFilesRepository } from "./roomFilesRepository"
export { ROOM_FILE_KINDS } from "./roomFilesRepository"
export type {
  CreateRoomInput,
  DeviceIdentityAlias,
  RoomMode,
  RoomPatch,
  RoomRecord,
  RoomsRepository,
} from "./roomsRepository"
export type { RoomSceneRepository } from "./sceneRepository"
export { AREAS_MIGRATIONS, AREAS_SCHEMA_VERSION, areasDatabaseName } from "./schema"
export {
  AREAS_SNAPSHOT_FORMAT,
  AREAS_SNAPSHOT_MAX_BYTES,
  type AreasSnapshot,
  deviceAliasKey,
  isRoomBackgroundPath,
  isUuidV4,
  roomBackgroundPath,
  type SnapshotBackground,
  SnapshotError,
  type SnapshotFiles,
  snapshotCounts,
} from "./snapshot"
export type { AreasRows } from "./snapshotRows"
