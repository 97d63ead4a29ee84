import { existsSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs"
import { join } from "node:path"

interface Swap {
  kind: "apply" | "undo" | "redo"
  /** The database's file name. */
  live: string
  incoming: string
  session: string
  account: string
}

interface Applied {
  kind: Swap["kind"]
  session: string
  appliedAt: string
  domains: { name: string; account: string }[]
}

interface Journal {
  swap: Swap | null
  lastApplied: (Applied & { live: string }) | null
  /** Not told yet to a started app. */
  news: { kind: "apply" | "undo"; phase: string; promoted: string[]; session: string } | null
}

const beforeOf = (live: string) => `${live}.before`
const returningOf = (live: string) => `${live}.returning`

/**
 * Puts a prepared database in another one's place and keeps the old one. A shell killed at any
 * moment finds the same files at its next start and goes on. `step` runs between two changes.
 */
export function createDatabaseSwap(folder: string, step: (name: string) => void = () => {}) {
  const journalPath = join(folder, "swap.journal")
  const at = (file: string) => join(folder, file)

  const readJournal = (): Journal =>
    existsSync(journalPath)
      ? JSON.parse(readFileSync(journalPath, "utf8"))
      : { swap: null, lastApplied: null, news: null }

  function writeJournal(journal: Journal): void {
    writeFileSync(`${journalPath}.part`, JSON.stringify(journal))
    renameSync(`${journalPath}.part`, journalPath)
  }

  function finish(journal: Journal, phase: "swapped" | "swapping"): void {
    const { kind, live, incoming, session, account } = journal.swap!
    if (existsSync(at(incoming))) {
      if (existsSync(at(live))) renameSync(at(live), at(beforeOf(live)))
      step("old one moved")
      // A journal of the old database would be played into the new one.
      for (const part of ["-wal", "-shm"]) rmSync(at(live) + part, { force: true })
      renameSync(at(incoming), at(live))
      step("new one in place")
    }
    const domains = [{ name: "areas", account }]
    writeJournal({
      swap: null,
      lastApplied: { kind, session, appliedAt: new Date().toISOString(), domains, live },
      news: { kind: kind === "apply" ? "apply" : "undo", phase, promoted: ["areas"], session },
    })
  }

  /** At the shell's start. */
  const journal = readJournal()
  if (journal.swap) finish(journal, "swapping")
  else if (journal.lastApplied) {
    const { live } = journal.lastApplied
    if (existsSync(at(returningOf(live)))) renameSync(at(returningOf(live)), at(beforeOf(live)))
  }

  return {
    lastApplied: () => readJournal().lastApplied,

    takeNews() {
      const journal = readJournal()
      if (journal.news) writeJournal({ ...journal, news: null })
      return journal.news
    },

    apply(swap: Omit<Swap, "kind">): void {
      step("before the journal")
      writeJournal({ ...readJournal(), swap: { kind: "apply", ...swap } })
      step("journal written")
      finish(readJournal(), "swapped")
    },

    /** Undoes the last swap; after an undo, does it again. */
    goBack(): void {
      const journal = readJournal()
      const { kind, live, session, domains } = journal.lastApplied!
      renameSync(at(beforeOf(live)), at(returningOf(live)))
      step("before the journal")
      writeJournal({
        ...journal,
        swap: {
          kind: kind === "undo" ? "redo" : "undo",
          live,
          incoming: returningOf(live),
          session,
          account: domains[0]!.account,
        },
      })
      step("journal written")
      finish(readJournal(), "swapped")
    },
  }
}
