/*
 * Times single commits to a local database that already holds about 20 MB. The page opens the
 * store, fills it and does the timing itself, so only the list of times crosses to the test.
 */
import { servePage } from "../bundlePage"
import { type Figure, median, ms } from "./figure"
import { withOwnProfile } from "./signedIn"

const COMMITS = 200

export async function measureLocalCommit(baseUrl: string): Promise<Figure[]> {
  const times = await withOwnProfile(async (context) => {
    const address = `${baseUrl}/commits/`
    await servePage(context, address, "tests/pages/localDatabase.ts")
    const page = await context.newPage()
    await page.goto(address)
    await page.waitForFunction(() => "openTestStore" in window)
    return page.evaluate(commitOften, COMMITS)
  })
  return [
    {
      name: "One commit to a local database of 20 MB",
      value: ms(median(times)),
      aim: "under 5 ms",
    },
  ]
}

async function commitOften(commits: number): Promise<number[]> {
  const db = await window.openTestStore()
  // 10,000 rows of 1,000 random bytes, written as 2,000 hex characters each, make the 20 MB. This
  // happens before any timing.
  await db.run(
    "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 10000) " +
      "INSERT INTO notes (tab, body) SELECT 'full', hex(randomblob(1000)) FROM n",
  )
  const times: number[] = []
  for (let commit = 0; commit < commits; commit++) {
    const start = performance.now()
    // Steps of 47 spread the updates over the table; the last id is 1 + 199 * 47 = 9354, within
    // the 10,000 rows.
    await db.transaction((tx) =>
      tx.run("UPDATE notes SET tab = ? WHERE id = ?", [`changed ${commit}`, 1 + commit * 47]),
    )
    times.push(performance.now() - start)
  }
  return times
}
