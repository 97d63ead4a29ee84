import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { createFormStore } from "./formStore"

const defaults = { co2_setpoint: 500, disperse_min: 1, disperse_sec: 0 }

const makeForm = () =>
  createFormStore(defaults, {
    receivedOnly: true,
    savePairs: [["disperse_min", "disperse_sec"]],
    persistKey: "form-under-test",
  })

describe("a form that follows its controller", () => {
  let form: ReturnType<typeof makeForm>
  const state = () => form.getState()
  const save = () => state().getSaveSnapshot(state())

  beforeEach(() => {
    localStorage.clear()
    form = makeForm()
    state().hydrateReported({ co2_setpoint: 800 })
  })
  afterEach(() => void vi.restoreAllMocks())

  it("starts unknown, whatever the defaults and an older stored copy say", () => {
    expect(state().disperse_min).toBeUndefined()
    expect(localStorage.getItem("form-under-test")).toContain("800")
    expect(makeForm().getState().co2_setpoint).toBeUndefined()
  })

  it("keeps a saved value until the controller reports it", () => {
    state().setValue("co2_setpoint", 900)
    expect(state()).toMatchObject({ isDirty: true, hasRemoteUpdatePending: true })
    const snapshot = save()
    expect(snapshot.values).toEqual({ co2_setpoint: 900 })
    snapshot.markSaved()
    expect(state()).toMatchObject({ isDirty: false, hasRemoteUpdatePending: true })

    // An unknown target isn't another person's.
    state().noteTargets({ co2_setpoint: null })
    for (const stillReported of [800, 850]) {
      state().hydrateReported({ co2_setpoint: stillReported })
      expect(state()).toMatchObject({ co2_setpoint: 900, hasRemoteUpdatePending: true })
    }
    state().hydrateReported({ co2_setpoint: 900 })
    expect(state()).toMatchObject({ co2_setpoint: 900, hasRemoteUpdatePending: false })
    state().hydrateReported({ co2_setpoint: 1000 })
    expect(state().co2_setpoint).toBe(1000)
  })

  it("follows the controller once the reported value was saved back", () => {
    for (const value of [900, 800]) {
      state().setValue("co2_setpoint", value)
      save().markSaved()
    }
    expect(state()).toMatchObject({ co2_setpoint: 800, hasRemoteUpdatePending: false })
    state().hydrateReported({ co2_setpoint: 850 })
    expect(state()).toMatchObject({ co2_setpoint: 850, hasRemoteUpdatePending: false })
  })

  it("follows the controller again once somebody else asked for another value", () => {
    state().setValue("co2_setpoint", 900)
    save().markSaved()
    state().noteTargets({ co2_setpoint: 900 })
    state().hydrateReported({ co2_setpoint: 1000 })
    expect(state()).toMatchObject({ co2_setpoint: 900, hasRemoteUpdatePending: true })
    state().noteTargets({ co2_setpoint: 1000 })
    expect(state()).toMatchObject({ co2_setpoint: 1000, hasRemoteUpdatePending: false })
  })

  it("keeps waiting for its saved value while the next save of it runs", () => {
    state().setValue("co2_setpoint", 900)
    save().markSaved()
    state().setValue("co2_setpoint", 950)
    save().markFailed()
    state().noteTargets({ co2_setpoint: 950 })
    state().setValue("co2_setpoint", 800)
    expect(save().values).toEqual({ co2_setpoint: 800 })
  })

  it.each(["after", "before"])(
    "doesn't send a value again that was reported %s its save seemed to fail",
    (order) => {
      state().setValue("co2_setpoint", 900)
      const failing = save()
      if (order === "after") failing.markFailed()
      state().hydrateReported({ co2_setpoint: 900 })
      if (order === "before") failing.markFailed()
      state().hydrateReported({ co2_setpoint: 1000 })
      expect(state()).toMatchObject({ co2_setpoint: 1000, isDirty: false })
    },
  )

  it("sends the value entered last though a late report equals it", () => {
    state().setValue("co2_setpoint", 900)
    save().markSaved()
    state().setValue("co2_setpoint", 800)
    const running = save()
    state().setValue("co2_setpoint", 900)
    running.markSaved()
    state().hydrateReported({ co2_setpoint: 900 })
    expect(save().values).toEqual({ co2_setpoint: 900 })
  })

  it.each([
    ["reported", 800],
    ["saved", 900],
  ])("follows others again once the %s value is back after a failed save", (former, value) => {
    if (former === "saved") {
      state().setValue("co2_setpoint", value)
      save().markSaved()
    }
    state().setValue("co2_setpoint", 950)
    save().markFailed()
    state().setValue("co2_setpoint", value)
    state().noteTargets({ co2_setpoint: 700 })
    state().hydrateReported({ co2_setpoint: 700 })
    expect(state()).toMatchObject({ co2_setpoint: 700, hasRemoteUpdatePending: false })
    expect(save().values).toEqual({})
  })

  it("sends nothing once the old value is back before any save", () => {
    state().setValue("co2_setpoint", 900)
    state().setValue("co2_setpoint", 800)
    expect(state().isDirty).toBe(false)
    expect(save().values).toEqual({})
  })

  it.each([
    ["a further value", 950],
    ["the old value again", 800],
  ])("keeps %s that was typed while a save ran", (_, typed) => {
    state().setValue("co2_setpoint", 900)
    const running = save()
    state().setValue("co2_setpoint", typed)
    running.markSaved()
    expect(state()).toMatchObject({ co2_setpoint: typed, isDirty: true })
    expect(save().values).toEqual({ co2_setpoint: typed })
  })

  it("ignores an older save that ends after a newer one", () => {
    state().setValue("co2_setpoint", 900)
    const older = save()
    state().setValue("co2_setpoint", 950)
    const newer = save()
    newer.markSaved()
    older.markSaved()
    expect(state()).toMatchObject({ co2_setpoint: 950, isDirty: false })
  })

  it("tells that the newer of two saves failed though the older one ends first", () => {
    state().setValue("co2_setpoint", 900)
    const older = save()
    state().setValue("co2_setpoint", 950)
    const newer = save()
    older.markSaved()
    newer.markFailed()
    expect(state()).toMatchObject({ co2_setpoint: 950, isDirty: true })
  })

  it("says that a discarded value still waits until the controller and the service agree", () => {
    const report = { co2_setpoint: 800 }
    // Changed at the controller itself: that difference stays for good, and isn't ours to tell.
    state().noteTargets({ co2_setpoint: 700 })
    state().setValue("co2_setpoint", 900)
    state().reset(report)
    expect(state().isDiscardedWaiting).toBe(false)

    state().setValue("co2_setpoint", 900)
    save().markSaved()
    state().noteTargets({ co2_setpoint: 900 })
    state().reset(report)
    expect(state()).toMatchObject({ co2_setpoint: 800, isDiscardedWaiting: true })
    state().hydrateReported({ co2_setpoint: 900 })
    expect(state()).toMatchObject({ co2_setpoint: 900, isDiscardedWaiting: false })
    state().hydrateReported(report)
    expect(state().isDiscardedWaiting).toBe(false)
  })

  it("sends the value shown when it is entered while the service holds a discarded one", () => {
    state().setValue("co2_setpoint", 900)
    save().markSaved()
    state().noteTargets({ co2_setpoint: 900 })
    state().reset({ co2_setpoint: 800 })

    state().setValue("co2_setpoint", 800)
    const failing = save()
    state().noteTargets({ co2_setpoint: 800 })
    failing.markFailed()
    state().noteTargets({ co2_setpoint: 900 })
    expect(state()).toMatchObject({ isDirty: true, isDiscardedWaiting: true })
    expect(state().failedStamp).toBeDefined()
    const next = save()
    expect(next.values).toEqual({ co2_setpoint: 800 })
    state().noteTargets({ co2_setpoint: 800 })
    next.markSaved()
    expect(state()).toMatchObject({ isDirty: false, isDiscardedWaiting: false })
  })

  it("ignores a save that ends after the edits were discarded", () => {
    state().setValue("co2_setpoint", 900)
    const running = save()
    state().reset({ co2_setpoint: 800 })
    running.markSaved()
    expect(state()).toMatchObject({
      co2_setpoint: 800,
      isDirty: false,
      hasRemoteUpdatePending: false,
    })
  })

  it("never sends half of a pair", () => {
    state().hydrateReported({ disperse_min: 1 })
    state().setValue("disperse_min", 2)
    expect(save().values).toEqual({})
    state().hydrateReported({ disperse_min: 1, disperse_sec: 30 })
    expect(save().values).toEqual({ disperse_min: 2 })
  })

  it.each(["full", "refused"])("opens and saves with a storage that is %s", (kind) => {
    const broken = () => {
      throw new DOMException("no", "QuotaExceededError")
    }
    if (kind === "full") vi.spyOn(Storage.prototype, "setItem").mockImplementation(broken)
    else vi.spyOn(window, "localStorage", "get").mockImplementation(broken)
    form = makeForm()
    state().hydrateReported({ co2_setpoint: 800 })
    state().setValue("co2_setpoint", 900)
    expect(save().values).toEqual({ co2_setpoint: 900 })
  })

  it("lets an untouched field become unknown again", () => {
    state().hydrateReported({})
    expect(state().co2_setpoint).toBeUndefined()
  })
})

describe("a form with a life of its own", () => {
  it("brings back what was stored, as its clean state, and sends pairs whole", () => {
    const options = { persistKey: "own", savePairs: [["a", "b"] as const] }
    createFormStore({ a: 1, b: 2 }, options).getState().setValue("a", 7)
    const form = createFormStore({ a: 1, b: 2 }, options)
    expect(form.getState()).toMatchObject({ a: 7, b: 2, isDirty: false, dirtyStamp: 0 })
    form.getState().setValue("b", 3)
    expect(form.getState().getSaveSnapshot(form.getState()).values).toEqual({ a: 7, b: 3 })
  })
})
