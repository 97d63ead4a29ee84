export {
  guardExecutor,
  IN_SCOPE,
  insertRow,
  type OrganizerDb,
  type RecordsContext,
  reader,
  scopeIds,
  withinTransaction,
} from "./access"
export {
  findMissingRooms,
  type IsRoomCurrent,
  runRoomGuardedWrite,
} from "./areaWrites"
export {
  boolean,
  buildUpdateSet,
  type Codecs,
  type Columns,
  encodeFields,
  instant,
  integer,
  oneOf,
  optionalInteger,
  optionalText,
  text,
} from "./columns"
export { ORGANIZER_MIGRATIONS } from "./schema"
