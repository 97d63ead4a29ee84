import { expect, it } from "vitest"
import { sha256Hex } from "@/core/digest"
import type { LanIncomingFile } from "@/lancopy/desktopLink"
import type { AreasSnapshot } from "@/places/database"
import { checkBackgroundManifest, isLanBackgroundPath, readIncomingFile } from "."

const ROOMS = ["11111111-1111-4111-8111-111111111111", "22222222-2222-4222-8222-222222222222"]
/**
 * 16 digits four times make 64, the length of a SHA-256 in hexadecimal.
 */
const SHA = "abcdef0123456789".repeat(4)

const rowOf = (room_id: string) => ({
  room_id,
  kind: "background",
  path: `areas/${room_id}/bg.jpg`,
})
const snapshot = { room_files: ROOMS.map(rowOf) } as AreasSnapshot
/**
 * The changes are spread last, so they win over the defaults of a present, fully declared photo.
 */
const fileOf = (roomId: string, change: Partial<LanIncomingFile> = {}): LanIncomingFile => ({
  roomId,
  path: rowOf(roomId).path,
  missing: false,
  sha256: SHA,
  size: 9,
  ...change,
})

it("gives each photo a place of its own, and allows for missing ones", () => {
  const [first, second] = ROOMS as [string, string]
  const files = [fileOf(first), fileOf(second, { missing: true, sha256: null, size: null })]
  const plan = checkBackgroundManifest(snapshot, files)
  // The name takes the first 12 digits of SHA.
  const path = `areas/${first}/bg-abcdef012345.jpg`
  expect(plan).toEqual({
    paths: new Map([[first, path]]),
    files: [{ roomId: first, path, sha256: SHA, size: 9 }],
    missing: [second],
  })
  expect(isLanBackgroundPath(path)).toBe(true)
  expect(isLanBackgroundPath(`areas/${first}/bg.jpg`)).toBe(false)
  // The second path segment is still the room's id here, so the refusal has to come from the rest
  // of the path.
  expect(isLanBackgroundPath(`areas/${first}/../bg-abcdef012345.jpg`)).toBe(false)
})

// BACKGROUND_UNDECLARED is reached in two ways: a present photo without its size, and an entry
// left over once both rows have found theirs. In the second case ROOMS[0] with its first digit
// changed to 3 is a room without a row.
it.each<[string, LanIncomingFile[]]>([
  ["BACKGROUND_DUPLICATED", [fileOf(ROOMS[0]!), fileOf(ROOMS[0]!)]],
  ["BACKGROUND_NOT_IN_ROWS", [fileOf(ROOMS[0]!)]],
  ["BACKGROUND_UNDECLARED", [fileOf(ROOMS[0]!, { size: null }), fileOf(ROOMS[1]!)]],
  ["BACKGROUND_UNDECLARED", [...ROOMS, ROOMS[0]!.replace("1", "3")].map((id) => fileOf(id))],
])("refuses photos that don't match the rows: %s", (reason, files) => {
  expect(() => checkBackgroundManifest(snapshot, files)).toThrow(
    expect.objectContaining({ code: "BAD_BUNDLE", reason }),
  )
})

it("fetches a large file in slices and proves it as a whole", async () => {
  // 4 MiB is no multiple of 251, so the second slice starts at 94 and not at 0. Slices put in the
  // wrong place would therefore change the digest.
  const content = new Uint8Array(8 * 1024 * 1024).map((_, index) => index % 251)
  const file = { sha256: await sha256Hex(content), size: content.length }
  const asked: number[] = []
  const lan = {
    async readIncoming(_: string, offset: number, length: number) {
      asked.push(length)
      return content.slice(offset, offset + length)
    },
  }
  expect(await sha256Hex(await readIncomingFile(lan, file))).toBe(file.sha256)
  expect(asked).toEqual([4 * 1024 * 1024, 4 * 1024 * 1024])

  // The byte at 5 held 5. The lengths still fit, so only the digest can reveal the change.
  content[5] = 0
  await expect(readIncomingFile(lan, file)).rejects.toMatchObject({ reason: "RECEIVED" })
  const short = { readIncoming: async () => new Uint8Array(3) }
  await expect(readIncomingFile(short, file)).rejects.toMatchObject({ reason: "SHORT_READ" })
})
