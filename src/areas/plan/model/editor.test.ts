import { describe, expect, it } from "vitest"
import { decorationBox, type Frame } from "@/areas/stage"
import { toStoredLayout } from "@/places/layout"
import { openEditor, type PlanEditor, receiveStored, redo, select, undo } from "./editor"
import {
  addDecoration,
  changeSelected,
  dropNode,
  liveValueId,
  moveLayer,
  placeDevice,
  removeSelected,
  resizeBy,
  rotateBy,
} from "./edits"
import { deviceBox } from "./freePlace"

const PLAN = { width: 1200, height: 750 }
const EMPTY = openEditor(null)

const add = (editor: PlanEditor, id: string, catalogItemId = "plants/lavandula") =>
  addDecoration(editor, PLAN, { id, catalogItemId })
const orderOf = ({ layout }: PlanEditor) => layout.decorations.map(({ id }) => id).join("")
const three = () => add(add(add(EMPTY, "a"), "b"), "c")
const asStored = ({ layout }: PlanEditor) => ({
  ...JSON.parse(JSON.stringify(toStoredLayout(layout))),
  version: 2,
})

describe("editing a plan", () => {
  it("places devices in rows of three", () => {
    const placed = ["1st", "2nd", "3rd", "4th"].reduce((e, id) => placeDevice(e, PLAN, id), EMPTY)
    expect(placed.layout.devices).toMatchObject({
      "3rd": { x: 720, y: 335 },
      "4th": { x: 560, y: 415 },
    })
  })

  it.each([PLAN, { width: 366, height: 648 }])("lays nothing new on what is there (%#)", (plan) => {
    let editor = placeDevice(EMPTY, plan, "1st")
    for (const metric of ["co2_ppm", "temp_1_c", "humidity_rh"]) {
      editor = addDecoration(editor, plan, {
        id: metric,
        catalogItemId: liveValueId("1st", metric),
      })
    }
    editor = addDecoration(editor, plan, { id: "plant", catalogItemId: "plants/lavandula" })
    const { devices, decorations } = placeDevice(editor, plan, "2nd").layout
    const boxes = [...Object.values(devices).map(deviceBox), ...decorations.map(decorationBox)]
    boxes.forEach((one, index) => {
      const { x, y, width, height } = one
      expect(x >= 0 && y >= 0 && x + width <= plan.width && y + height <= plan.height).toBe(true)
      const isApart = (other: Frame) =>
        Math.abs(x + width / 2 - other.x - other.width / 2) >= (width + other.width) / 2 ||
        Math.abs(y + height / 2 - other.y - other.height / 2) >= (height + other.height) / 2
      expect(boxes.slice(index + 1).every(isApart)).toBe(true)
    })
  })

  it("lays things on each other once the plan is full", () => {
    const plan = { width: 130, height: 130 }
    const full = placeDevice(EMPTY, plan, "1st")
    expect(placeDevice(full, plan, "2nd").layout.devices["2nd"]).toEqual({ x: 50, y: 25 })
  })

  it("ignores what the catalogue doesn't hold", () => {
    expect(add(EMPTY, "a", "plants/unknown")).toBe(EMPTY)
    expect(add(EMPTY, "a", liveValueId("device", "co2_ppm")).selection).toEqual(["a"])
  })

  it.each([
    [rotateBy(-5), "rotation", 355],
    [rotateBy(90), "rotation", 90],
    [resizeBy(0.25), "scale", 1.25],
    [resizeBy(4), "scale", 2.5],
    [resizeBy(-0.75), "scale", 0.5],
  ] as const)(
    "changes every selected decoration and keeps one selected (%#)",
    (change, key, value) => {
      const editor = changeSelected(select(three(), "a", true), change)
      expect(editor.layout.decorations.map((one) => one[key] === value)).toEqual([
        true,
        false,
        true,
      ])
      expect(editor.selection).toEqual(["c"])
    },
  )

  it("moves a decoration through the layers and stops at the ends", () => {
    const back = moveLayer(three(), "backward")
    expect(orderOf(back)).toBe("acb")
    expect(orderOf(moveLayer(moveLayer(back, "backward"), "backward"))).toBe("cab")
    const front = moveLayer(three(), "forward")
    expect(orderOf(front)).toBe("abc")
    expect(front.done).toHaveLength(4)
  })

  it("stores where a thing was dropped, and selects decorations only", () => {
    const position = { x: 8, y: 16 }
    const plant = dropNode(three(), { type: "decorationNode", id: "a", position })
    expect(plant.layout.decorations[0]).toMatchObject(position)
    expect(plant.selection).toEqual(["a"])
    const device = dropNode(plant, { type: "deviceNode", id: "controller", position })
    expect(device.layout.devices).toEqual({ controller: position })
    expect(device.selection).toEqual(["a"])
  })
})

describe("history", () => {
  it("undoes fifty steps, and forgets what was undone at the next edit", () => {
    let editor = EMPTY
    for (let step = 0; step < 51; step++) editor = add(editor, `${step}-`)
    for (let step = 0; step < 60; step++) editor = undo(editor)
    expect(orderOf(editor)).toBe("0-")
    expect(orderOf(redo(editor))).toBe("0-1-")
    expect(redo(add(editor, "x")).layout.decorations).toHaveLength(2)
  })

  it("brings back all that was removed at once", () => {
    const removed = removeSelected(select(three(), "a", true))
    expect(orderOf(removed)).toBe("b")
    expect(undo(removed)).toMatchObject({ selection: [], layout: three().layout })
  })
})

describe("a save that comes back", () => {
  it("keeps what was edited and selected meanwhile", () => {
    const first = add(EMPTY, "a")
    const second = add(first, "b")
    const afterFirst = receiveStored(second, asStored(first))
    expect(afterFirst).toMatchObject({ layout: second.layout, selection: ["b"] })
    expect(receiveStored(afterFirst, asStored(second)).selection).toEqual(["b"])
  })

  it("knows a layout again that was undone and came back", () => {
    const first = add(EMPTY, "a")
    const undone = undo(add(first, "b"))
    const third = add(undone, "c")
    expect(receiveStored(receiveStored(third, asStored(first)), asStored(undone)).layout).toBe(
      third.layout,
    )
  })

  it("shows a layout from elsewhere, even one that this editor had before its last save", () => {
    const [first, second] = [add(EMPTY, "a"), add(add(EMPTY, "a"), "b")]
    const settled = receiveStored(second, asStored(second))
    const replaced = receiveStored(settled, asStored(first))
    expect(replaced).toMatchObject({ layout: first.layout, selection: [] })
    expect(undo(replaced).layout).toEqual(first.layout)
  })
})
