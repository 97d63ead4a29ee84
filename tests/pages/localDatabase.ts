import {
  createConnectionAdapter,
  createNativeDb,
  createSqlExecutor,
  initWebSqlite,
  makeWebOnCommit,
  type SqlExecutor,
} from "@/core/sqlite"

declare global {
  interface Window {
    openTestStore(): Promise<SqlExecutor>
  }
}

const store = createNativeDb({
  name: "two-tabs",
  migrations: [
    {
      version: 1,
      up: (db) => db.run("CREATE TABLE notes (id INTEGER PRIMARY KEY, tab TEXT, body TEXT)"),
    },
  ],
})

window.openTestStore = async () => {
  const sqlite = await initWebSqlite()
  return store.acquire({
    sqlite,
    native: false,
    makeExecutor: (connection) =>
      createSqlExecutor(createConnectionAdapter(connection, makeWebOnCommit(sqlite, "two-tabs"))),
  })
}
