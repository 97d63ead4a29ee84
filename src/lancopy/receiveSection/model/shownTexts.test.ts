/*
 * Checks the texts a user reads around receiving a copy: the firewall command, byte sizes, room
 * names and the news after a restart. Each case calls one helper with plain values and compares
 * the result, so no state passes between cases. The restart rows pair what the shell reports with
 * the notice left behind and expect one text key.
 */
import { expect, it } from "vitest"
import { firewallCommands } from "./firewall"
import { restartNews } from "./restartNews"
import { byteSize, cleanName, roomList } from "./shownNames"

// A /12 keeps the upper four bits of the second octet, so 45 becomes 32. Prefix 31, a null prefix,
// an octet of 256 and text after the address must give no command at all.
it.each([
  [{ ip: "192.168.1.77", prefix: 24 }, "192.168.1.0/24"],
  [{ ip: "10.45.99.3", prefix: 12 }, "10.32.0.0/12"],
  [{ ip: "10.0.0.6", prefix: 30 }, "10.0.0.4/30"],
  [{ ip: "10.0.0.6", prefix: 31 }, null],
  [{ ip: "10.0.0.6", prefix: null }, null],
  [{ ip: "10.0.0.256", prefix: 24 }, null],
  [{ ip: "10.0.0.1; reboot", prefix: 24 }, null],
])("opens the firewall for the network of %j alone", (endpoint, network) => {
  const commands = firewallCommands({ port: 47800, ...endpoint })
  expect(commands?.allow ?? null).toBe(
    network && `sudo ufw allow from ${network} to any port 47800 proto tcp`,
  )
})

it.each([
  [999, "en", "999 B"],
  [1500, "es", "1,5 kB"],
  [999_960, "en", "1.0 MB"],
  [5e12, "en", "5,000.0 GB"],
])("shows %i bytes in %s", (bytes, language, text) => {
  // 999,960 bytes are 999.96 kB, which one decimal would round to 1,000.0 kB, so the next unit is
  // expected.
  expect(byteSize(bytes, language)).toBe(text)
})

it("keeps foreign names from breaking the line", () => {
  expect(cleanName(" a\u202e\n\u2028b ")).toBe("ab")
  expect(cleanName("🌱".repeat(60))).toBe("🌱".repeat(60))
  // The limit of 60 counts code points, not UTF-16 units, and the ellipsis takes up one of them.
  expect(cleanName("🌱".repeat(61))).toBe(`${"🌱".repeat(59)}…`)
  // A name made only of a control character has nothing left to show, so the id stands in for it.
  const rooms = [...Array(13).keys()].map((n) => ({ id: `id${n}`, name: n ? `R${n}` : "\u0007" }))
  expect(roomList(rooms, (more) => `and ${more} more`)).toMatch(/^id0, R1, .*, R11 and 1 more$/)
})

const applied = (kind: "apply" | "undo" | "redo", appliedAt: string) => ({
  kind,
  session: "s",
  appliedAt,
  domains: [{ name: "areas", account: "" }],
})
const boot = { kind: "apply", phase: "swapped", promoted: ["areas"], session: "s" }
const notice = { action: "apply" as const, startedAt: Date.parse("2026-01-02"), aborted: false }

// A boot of kind "undo" covers a redo too; the kind in `lastApplied` tells the two apart.
it.each([
  ["applied", { boot, lastApplied: null }, notice],
  ["resumed", { boot: { ...boot, phase: "swapping" }, lastApplied: null }, null],
  ["redone", { boot: { ...boot, kind: "undo" }, lastApplied: applied("redo", "2026") }, null],
  ["undone", { boot: { ...boot, kind: "undo" }, lastApplied: applied("undo", "2026") }, null],
  ["applied", { boot: null, lastApplied: applied("apply", "2026-01-03") }, notice],
  ["unchanged_apply", { boot: null, lastApplied: applied("apply", "2026-01-01") }, notice],
  [
    "aborted_redo",
    { boot: { ...boot, promoted: [] }, lastApplied: null },
    { ...notice, action: "redo" as const, aborted: true },
  ],
])("says after a restart: %s", (key, status, left) => {
  expect(restartNews(status, left)?.textKey).toBe(`settings.lan_receive.boot.${key}`)
})
