/** What the app hands to a module: the types an author starts from. */

export interface ModuleHost {
  moduleSlug: string
  /** The user who opened the module. */
  principalId: string | null
  identity: {
    /** Null once somebody else has signed in. */
    getCurrentUser(): { id: string; email?: string; name?: string; tenant_id: string } | null
    isAuthenticated(): boolean
  }
}

export interface CropHost {
  moduleSlug: string
  identity: { isAuthenticated: boolean; userRef?: string; alias?: string }
}

interface Statements {
  run(sql: string, values?: readonly (string | number | null)[]): Promise<void>
  all<Row>(sql: string, values?: readonly (string | number | null)[]): Promise<Row[]>
}

export interface Database extends Statements {
  transaction<T>(work: (tx: Statements) => Promise<T>): Promise<T>
}

export interface CropRuntime {
  db: Database
  media: {
    /** Lets the grower choose a photo; null when none was chosen. */
    storePhoto(ownerId: string): Promise<{ path: string; width: number; height: number } | null>
    resolveSrc(path: string): Promise<string>
    deleteFile(path: string): Promise<void>
  }
  migrate(
    db: Database,
    migrations: { version: number; up(db: Statements): Promise<void> }[],
  ): Promise<number>
}

declare global {
  /** Replaced when the module is built. */
  const MODULE_VERSION: string
}
