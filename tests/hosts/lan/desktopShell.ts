/*
 * Plays the desktop app's native side when areas are copied from a phone, so that a page can be
 * run against it without a real network. The page starts by showing a code; a phone that reads it
 * pairs, announces a manifest and hands over files, which stay in memory as the one running
 * session. The page then reads them, fills a staging database and asks for a token, which lets the
 * staging file be swapped for the live one. Progress goes to the page as queued events, while
 * refusals travel back as replies with a code. What outlives a session is the list of announced
 * photos, and it has to be cleaned up before the next copy can start.
 */
import { createHash, randomInt, randomUUID } from "node:crypto"
import { existsSync, statSync } from "node:fs"
import { basename, join } from "node:path"
import type { DeviceSqlite } from "../deviceSqlite.ts"
import { createDatabaseSwap } from "./databaseSwap.ts"
import type { LanNetwork, PairedDesktop, PhoneOffer } from "./network.ts"
import { Refusal, replyOf } from "./reply.ts"

interface Manifest {
  created_at: string
  source: object
  domains: {
    areas: {
      schema_version: number
      counts: object
      files: { path: string; name?: string; missing?: boolean }[]
    }
  }
}

interface Session {
  id: string
  phone: PhoneOffer
  manifest: Manifest | null
  files: Map<string, Buffer>
}

interface Intent {
  path: string
  preexisting: boolean
}

const CODE_LASTS_MS = 120_000
const sha256 = (data: string | Buffer) => createHash("sha256").update(data).digest("hex")
/**
 * The user id is written in hex so that whatever characters it has make a valid file name: "u1"
 * becomes "areas_7531", and its staging database "areas_7531_lan".
 */
const databaseOf = (userId: string) => `areas_${Buffer.from(userId).toString("hex")}`

/** The receiving end of a copy: a server, a record of copies, and the swap of the databases. */
export function createDesktopShell(
  folder: string,
  {
    sqlite,
    network,
    onStep,
  }: { sqlite: DeviceSqlite; network: LanNetwork; onStep?: (step: string) => void },
) {
  const swap = createDatabaseSwap(folder, onStep)
  let boot = swap.takeNews()
  let areas: { schema: number; userId: string } | null = null
  let session: Session | null = null
  let token: string | null = null
  /** Photos announced for copies that weren't applied. */
  const intents = new Map<string, Intent[]>()
  let events: object[] = []
  let listener: ((events: object[]) => void) | null = null

  function emit(event: object): void {
    // Events queue up while nobody listens. A waiting listener gets the whole queue at once and is
    // then dropped, as a promise resolves a single time; the page has to ask again for more.
    events.push(event)
    if (!listener) return
    listener(events.splice(0))
    listener = null
  }

  function end(state: string, reason: string | undefined, tellPhone: (phone: PhoneOffer) => void) {
    // The session is closed before the phone hears of it, so whatever the phone does in answer
    // already meets an ended session. The event goes out even if no session was running.
    const ended = session
    close()
    if (ended) tellPhone(ended.phone)
    emit({ type: "state", state, reason })
  }

  function close(): void {
    session = null
    network.showCode(null)
  }

  function running(): Session {
    if (!session) throw new Refusal("NO_SESSION")
    return session
  }

  function pair(phone: PhoneOffer): PairedDesktop {
    if (session) throw new Refusal("SESSION_BUSY")
    // The code is taken down as soon as one phone has paired, so that a second camera finds
    // nothing to read.
    network.showCode(null)
    const own: Session = { id: randomUUID(), phone, manifest: null, files: new Map() }
    session = own
    // Small numbers keep their leading zeros, so 42 becomes "000042" and both screens show six
    // digits.
    const sas = String(randomInt(1e6)).padStart(6, "0")
    const verdict = judge(phone)
    // A phone that doesn't fit still gets its session and its verdict, but the page isn't told of
    // a pairing.
    if (verdict === "ok") emit({ type: "paired", sas, device: phone.name, desktop: {} })
    const reached = () => {
      // The phone keeps this object after its session has ended. Comparing with the session it was
      // made for stops late calls from reaching a newer one.
      if (session !== own) throw new Refusal("SESSION_ENDED")
    }
    let bytesReceived = 0
    return {
      session: own.id,
      sas,
      verdict,
      announce(manifest) {
        reached()
        own.manifest = JSON.parse(manifest) as Manifest
        emit({ type: "manifest", files: countFiles(own.manifest) })
      },
      receive(name, bytes) {
        reached()
        own.files.set(name, bytes)
        bytesReceived += bytes.length
        // The total comes from the manifest, so announce has to come before the first file. A file
        // sent twice replaces itself in the map and counts once, though its bytes are added again.
        const totalFiles = countFiles(own.manifest!)
        emit({ type: "progress", files: own.files.size, totalFiles, bytes: bytesReceived })
      },
      complete() {
        reached()
        emit({ type: "state", state: "received" })
      },
      leave() {
        // Leaving late does nothing, so it can't cancel the copy of another phone. The phone isn't
        // told, as it left by itself.
        if (session === own) end("cancelled", "BY_PHONE", () => {})
      },
    }
  }

  function judge({ areasSchema, areasUserId }: PhoneOffer): string {
    // The account is compared before the schema, so a phone that differs in both hears of the
    // account.
    if (!areas) return "UNAVAILABLE"
    if (areasUserId !== areas.userId) return "ACCOUNT_MISMATCH"
    return areasSchema === areas.schema ? "ok" : "SCHEMA_MISMATCH"
  }

  const stagingName = () => `${databaseOf(areas!.userId)}_lan`

  function requireClosed(name: string): void {
    if (sqlite.isOpen(name)) throw new Refusal("UNEXPECTED_STATE", `${name} is still open`)
  }

  function requireToken(given: string): void {
    const isValid = token !== null && given === token
    // The token is spent by the attempt, right or wrong. If a later check refuses the operation,
    // the page has to confirm again.
    token = null
    if (!isValid) throw new Refusal("TOKEN_INVALID")
  }

  function leftovers() {
    // The running session is left out because its photos may still be applied. Photos that were
    // there before the copy aren't listed, so a cleanup that follows these paths leaves them
    // alone.
    return [...intents]
      .filter(([id]) => id !== session?.id)
      .map(([id, items]) => ({
        session: id,
        domain: "areas",
        paths: items.filter(({ preexisting }) => !preexisting).map(({ path }) => path),
      }))
  }

  // biome-ignore lint/suspicious/noExplicitAny: each operation has arguments of its own.
  const operations: Record<string, (args: any) => unknown> = {
    start({ capabilities, address }) {
      if (session) throw new Refusal("SESSION_ACTIVE")
      // Photos of an earlier copy must be dealt with first: the page asks for them with reconcile
      // and reports each session through cleanupMedia.
      if (leftovers().length > 0) throw new Refusal("BUSY_RECONCILING")
      areas = capabilities.areas ?? null
      network.showCode({ pair })
      return {
        qrSvg: drawCode(randomUUID()),
        qrTtlMs: CODE_LASTS_MS,
        interface: "wlan0",
        ip: address ?? "192.168.1.20",
        port: 47_800,
        prefix: 24,
      }
    },
    stop() {
      // The phone is told while the session is still known; closing first would lose its address.
      session?.phone.failed(new Refusal("SESSION_ENDED", "BY_DESKTOP"))
      close()
      emit({ type: "stopped" })
    },
    cancel: () => end("cancelled", "BY_DESKTOP", (phone) => phone.failed(new Refusal("CANCELLED"))),
    status() {
      const last = swap.lastApplied()
      return {
        available: true,
        reconciling: leftovers().length > 0,
        networks: {
          candidates: [{ name: "wlan0", address: "192.168.1.20" }],
          defaultAddress: "192.168.1.20",
        },
        blocked: null,
        lastApplied: last,
        boot,
        undoable: last ? ["areas"] : [],
      }
    },
    acceptSas() {
      running().phone.accepted()
      emit({ type: "state", state: "accepted" })
    },
    rejectSas: () =>
      end("rejected", undefined, (phone) =>
        phone.failed(new Refusal("SESSION_ENDED", "SAS_REJECTED")),
      ),
    listIncoming() {
      const { id, manifest, files } = running()
      const { created_at, source, domains } = manifest!
      const { schema_version, counts, files: media } = domains.areas
      // Size and hash are taken from the bytes that arrived, not from the manifest.
      const described = (name: string) => {
        const file = files.get(name)!
        return { sha256: sha256(file), size: file.length }
      }
      return {
        sessionId: id,
        source,
        createdAt: created_at,
        warnings: [],
        domains: {
          areas: {
            schema: schema_version,
            counts,
            data: described("areas.json"),
            files: media.map(({ path, name }) => ({
              roomId: path.split("/")[1],
              path,
              missing: name === undefined,
              ...(name ? described(name) : { sha256: null, size: null }),
            })),
          },
        },
      }
    },
    readIncoming({ hash, offset, length }) {
      // Files are found by their content, so two files with the same bytes are interchangeable
      // here. A range that runs past the end is cut short: offset 8 and length 5 of a 10-byte file
      // give 2 bytes.
      const file = [...running().files.values()].find((bytes) => sha256(bytes) === hash)
      if (!file) throw new Refusal("UNKNOWN_HASH")
      return { data: file.subarray(offset, offset + length).toString("base64") }
    },
    prepareStaging() {
      running()
      // A staging database left by an earlier attempt is deleted, so the page starts with an empty
      // one.
      sqlite.delete(stagingName())
      return { staging: stagingName() }
    },
    stagingReady() {
      requireClosed(stagingName())
      const path = join(folder, sqlite.fileOf(stagingName()))
      // A write-ahead log beside the file means that SQLite may hold rows there which the main
      // file lacks, so such a staging database is refused.
      if (!existsSync(path) || existsSync(`${path}-wal`)) throw new Refusal("STAGING_INVALID")
      return { size: statSync(path).size }
    },
    discardStaging() {
      // Before the first start no user is known, and without one the staging database has no name.
      if (areas) sqlite.delete(stagingName())
    },
    mediaIntents({ items }: { items: Intent[] }) {
      const { id } = running()
      // Batches add up, so the page can announce photos in several calls.
      intents.set(id, [...(intents.get(id) ?? []), ...items])
    },
    reconcile() {
      if (session) throw new Refusal("SESSION_ACTIVE")
      return { tasks: leftovers(), rejected: [], boot }
    },
    cleanupMedia: (task) => void intents.delete(task.session),
    confirm() {
      token = randomUUID()
      return { confirmed: true, token }
    },
    abortApply() {
      token = null
    },
    apply(args) {
      requireToken(args.token)
      const { id, phone } = running()
      const live = databaseOf(areas!.userId)
      requireClosed(live)
      emit({ type: "state", state: "applying" })
      // The phone hears the outcome before the swap begins. If the swap throws, the lines after it
      // don't run, and the announced photos stay on record as leftovers.
      phone.decided({ state: "applying" })
      swap.apply({
        live: sqlite.fileOf(live),
        incoming: sqlite.fileOf(stagingName()),
        session: id,
        account: sha256(areas!.userId),
      })
      // From here on the photos belong to the live areas and must not be offered for cleanup.
      intents.delete(id)
      close()
    },
    undo(args) {
      requireToken(args.token)
      const last = swap.lastApplied()
      if (!last) throw new Refusal("NOTHING_TO_UNDO")
      // The record holds a file name, while the check takes a database name, so the ending ".db"
      // is cut off.
      requireClosed(basename(last.live, ".db"))
      swap.goBack()
    },
  }

  return {
    call: (operation: string, args: object = {}) =>
      replyOf(() => {
        const run = operations[operation]
        if (!run) throw new Refusal("INTERNAL", `no operation ${operation}`)
        return run(args)
      }),

    /** A page that was left without a word takes its copy with it. */
    appStarted() {
      // Stopping emits an event itself, so the queue is emptied afterwards; otherwise the new page
      // would read news meant for the old one.
      if (session) operations.stop!({})
      events = []
      listener = null
      boot = swap.takeNews()
    },

    nextEvents: (): Promise<object[]> =>
      events.length > 0
        ? Promise.resolve(events.splice(0))
        : new Promise((resolve) => {
            listener = resolve
          }),

    /** The connection breaks. */
    cut: () => end("failed", undefined, (phone) => phone.failed(new Refusal("NETWORK_LOST"))),
  }
}

/**
 * The 1 stands for areas.json, which the manifest's list doesn't contain. Three photos with one
 * missing make 1 + 2 = 3 files.
 */
const countFiles = (manifest: Manifest) =>
  1 + manifest.domains.areas.files.filter(({ missing }) => !missing).length

/** A pattern that looks like a code; the fake phone's camera needs none. */
function drawCode(seed: string): string {
  // Sixteen hashes of 32 bytes give 512 values, enough for the 21 × 21 = 441 dots. The same seed
  // draws the same pattern.
  const bits = [...Array(16)].flatMap((_, row) => [...Buffer.from(sha256(`${seed}${row}`), "hex")])
  const side = 21
  const dots = Array.from({ length: side * side }, (_, index) => {
    // Index 22 is column 1 of row 1 and is drawn at 3, 3, because of the margin of 2 around the 21
    // dots in a box of 25.
    const [x, y] = [index % side, Math.floor(index / side)]
    return bits[index]! % 2 ? `M${x + 2} ${y + 2}h1v1h-1z` : ""
  }).join("")
  // The white square wipes out the dots below it. The even-odd rule then turns the three nested
  // squares into a ring with a filled middle.
  const corner = (x: number, y: number) =>
    `<path fill="#fff" d="M${x} ${y}h7v7h-7z"/><path fill-rule="evenodd" d="M${x} ${y}h7v7h-7zm1 1v5h5v-5zm1 1h3v3h-3z"/>`
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 25 25"><path d="${dots}"/>${corner(2, 2)}${corner(16, 2)}${corner(2, 16)}</svg>`
}
