import { describe, expect, test } from "vitest"
import { boardStatus, collectBoardAlarms, type DeviceAlarmsAnswer, newestAlarmKeys } from "./alarms"
import { formatBoardWhen } from "./when"

const answer = (id: string, members: Partial<DeviceAlarmsAnswer> = {}): DeviceAlarmsAnswer => ({
  device: { id, name: `Device ${id}` },
  items: [],
  total: members.items?.length ?? 0,
  isUnreachable: false,
  isPending: false,
  ...members,
})
const lost = { isUnreachable: true }
const waiting = { isPending: true }

describe("alarms of an area", () => {
  test.each([
    [0, [], "idle"],
    [1, [answer("a")], "ready"],
    [2, [answer("a"), answer("b", lost)], "partial"],
    [2, [answer("a", lost), answer("b", lost)], "offline"],
    [2, [answer("a", waiting), answer("b", lost)], "loading"],
    [2, [answer("a", waiting), answer("b")], "partial"],
    [2, [answer("a")], "partial"],
  ])("%i devices answering %j are %s", (count, answers, status) => {
    expect(collectBoardAlarms(count, answers).status).toBe(status)
  })

  test("are the active ones, newest first, and count what didn't fit", () => {
    const result = collectBoardAlarms(2, [
      answer("a", {
        items: [
          { id: "old", triggered_at: "2026-01-01T00:00:00" },
          { id: "over", resolved_at: "2026-01-02T00:00:00Z" },
          { id: "off", active: false },
          { id: "undated" },
        ],
        total: 34,
      }),
      answer("b", { items: [{ id: "new", triggered_at: "2026-01-03T00:00:00Z" }], total: 1 }),
    ])
    expect(result.alarms.map(({ id }) => id)).toEqual(["new", "old", "undated"])
    expect(result.alarms[1]?.triggeredAt).toBe("2026-01-01T00:00:00Z")
    expect(result.hiddenCount).toBe(30)
  })

  test("stay when they can't be read again", () => {
    const known = answer("a", { ...lost, items: [{ id: "hot" }], total: 1 })
    expect(collectBoardAlarms(1, [known])).toMatchObject({
      alarms: [{ id: "hot" }],
      status: "offline",
    })
  })

  test("only a device's newest can be opened", () => {
    const items = Array.from({ length: 25 }, (_, day) => ({
      id: String(day),
      triggered_at: new Date(Date.UTC(2026, 0, day + 1)).toISOString(),
    }))
    const { alarms } = collectBoardAlarms(1, [answer("a", { items })])
    const keys = newestAlarmKeys(alarms)
    expect(keys.size).toBe(20)
    expect([keys.has("a:24"), keys.has("a:5"), keys.has("a:4")]).toEqual([true, true, false])
  })

  test.each([
    [{ cardCount: 0 }, "idle"],
    [{ cardCount: null, viewCount: 0, devicesLoading: true }, "loading"],
    [{ viewCount: 0, devicesError: true }, "offline"],
    [{ viewCount: 0, devicesLoading: true }, "loading"],
    [{ viewCount: 0 }, "partial"],
    [{ viewCount: 2 }, "partial"],
    [{}, "ready"],
  ])("with %j the tile is %s", (change, status) => {
    const all = { cardCount: 3, viewCount: 3, devicesLoading: false, devicesError: false }
    expect(boardStatus({ ...all, alarmsStatus: "ready", ...change })).toBe(status)
  })
})

test.each([
  ["2026-03-04T23:00:00", false, "Hoy"],
  ["2026-03-04T09:05:00", true, "09:05"],
  ["2026-03-05T00:00:00", true, "Mañana"],
  ["2026-03-07T12:00:00", false, "sáb"],
  ["2026-03-02T12:00:00", false, "2 mar"],
  ["2026-03-11T12:00:00", false, "11 mar"],
  ["soon", false, ""],
])("%s reads %s as %s", (date, withTime, text) => {
  const texts = { today: "Hoy", tomorrow: "Mañana" }
  const now = new Date("2026-03-04T20:00:00")
  expect(formatBoardWhen(date, now, "es", texts, withTime)).toBe(text)
})
