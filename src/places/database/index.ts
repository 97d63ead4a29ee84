export { AREA_ICONS, type AreaIcon, DEFAULT_AREA_ICON, isAreaIcon } from "./model/areaIcons"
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
export type {
  CreateRoomInput,
  RoomMode,
  RoomPatch,
  RoomRecord,
  RoomsRepository,
} from "./roomsRepository"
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
  snapshotCounts,
} from "./snapshot"
export {
  AREAS_COLUMNS,
  AREAS_LISTS,
  type AreasRows,
  areasTable,
  type DeviceAliasRow,
} from "./snapshotRows"
