import { expect, test } from "vitest"
import { type CreateRoomFields, readCreateRoom } from "./createRoom"

const fields: CreateRoomFields = {
  name: " Tent ",
  startDate: "2026-01-02",
  mode: "2d",
  icon: "leaf",
  width: "2,5",
  height: "3",
  depth: "100",
}

test.each<[Partial<CreateRoomFields>, unknown]>([
  [{ name: "   ", startDate: "" }, "rooms.create_name_required"],
  [{ startDate: "" }, "rooms.create_start_date_required"],
  [{}, { name: "Tent", start_date: "2026-01-02", mode: "2d" }],
  [
    { mode: "simple", startDate: "" },
    { name: "Tent", start_date: null, mode: "simple", icon: "leaf" },
  ],
  [
    { mode: "3d" },
    {
      name: "Tent",
      start_date: "2026-01-02",
      mode: "3d",
      dimensions: { width: 2.5, height: 3, depth: 100 },
    },
  ],
  [{ mode: "3d", depth: "100.5" }, "rooms.create_dimensions_required"],
  [{ mode: "3d", width: "" }, "rooms.create_dimensions_required"],
])("%j", (change, result) => {
  expect(readCreateRoom({ ...fields, ...change })).toEqual(result)
})
