import { describe, expect, it } from "vitest"
import { DISABLED_EXIT_TIMER, type ExitTimer } from "@/controller/fields"
import {
  adoptReport,
  confirmSaved,
  displayedStatus,
  editedSlots,
  editTimer,
  UNKNOWN_SCHEDULE,
} from "./scheduleDraft"

const morning: ExitTimer = { ...DISABLED_EXIT_TIMER, enabled: true, on_h: 6, off_h: 8 }
const schedule = [morning, morning, ...Array<ExitTimer>(10).fill(DISABLED_EXIT_TIMER)]
const loaded = adoptReport(UNKNOWN_SCHEDULE, schedule, false)
const status = (state: typeof loaded) => displayedStatus(state, true, false)

describe("the working copy of a schedule", () => {
  it("is on the controller again once an edit is taken back", () => {
    const edited = editTimer(loaded, 1, { on_h: 7 })
    expect(status(edited)).toBe("dirty")
    const back = editTimer(edited, 1, { on_h: 6 })
    expect(status(back)).toBe("clean")
    expect(back.touched.size).toBe(0)
  })

  it("keeps an edit and takes what the controller changed elsewhere", () => {
    const edited = editTimer(loaded, 2, { off_h: 9 })
    const reported = schedule.with(4, morning).with(1, { ...morning, on_h: 5 })
    const merged = adoptReport(edited, reported, false)
    expect(merged.draft).toEqual(reported.with(1, { ...morning, on_h: 5, off_h: 9 }))
    expect(editedSlots(merged)).toEqual([2])
    expect(status(merged)).toBe("dirty")
    expect(adoptReport(merged, merged.draft, false).touched.size).toBe(0)
  })

  it("looks at no report while a save runs, and at every one afterwards", () => {
    const reported = schedule.with(4, morning)
    expect(adoptReport(loaded, reported, true)).toBe(loaded)
    expect(adoptReport(loaded, reported, false).draft).toEqual(reported)
  })

  it("stays when the report becomes incomplete, but counts as unknown", () => {
    const edited = editTimer(loaded, 1, { enabled: false })
    expect(edited.draft?.[0]).toEqual(DISABLED_EXIT_TIMER)
    expect(adoptReport(edited, undefined, false)).toBe(edited)
    expect(displayedStatus(edited, false, false)).toBe("hydrating")
    expect(adoptReport(UNKNOWN_SCHEDULE, undefined, false).phase).toBe("hydrating")
  })

  it("says that it was applied until the next edit", () => {
    const edited = editTimer(loaded, 1, { on_h: 7 })
    const applied = confirmSaved(edited, edited.draft!)
    expect(status(applied)).toBe("applied")
    expect(adoptReport(applied, schedule, false)).toBe(applied)
    expect(status(adoptReport(applied, applied.draft, false))).toBe("applied")
    expect(status(adoptReport(applied, schedule.with(4, morning), false))).toBe("clean")
    expect(status(editTimer(applied, 1, { on_h: 9 }))).toBe("dirty")
  })
})
