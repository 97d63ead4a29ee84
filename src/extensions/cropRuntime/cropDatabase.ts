import { createNativeDb, platformDbDeps } from "@/core/sqlite"

const CROP_DB_NAME = "ombricrop_local"

/** The module brings the tables, and the migrations that make them. */
export const cropDatabase = createNativeDb({ name: CROP_DB_NAME })

export const openCropSqliteDeps = () => platformDbDeps(CROP_DB_NAME)
