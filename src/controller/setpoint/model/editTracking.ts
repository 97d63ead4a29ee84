import type { SetpointDocument, SetpointPatch, SetpointValue } from "./document"

export type Fields = Record<string, SetpointValue | undefined>

export type Targets = SetpointDocument["targets"]

export interface TrackingOptions {
  /** Fields start unknown and are filled only from the controller's reports. */
  receivedOnly: boolean
  savePairs: readonly (readonly [string, string])[]
  /** What was sent before the app was last closed. */
  unconfirmed?: Unconfirmed
}

/** What was sent and the controller hasn't reported, by setting. */
export interface Unconfirmed {
  awaiting: [string, SetpointValue][]
  discarded: [string, SetpointValue][]
}

export interface TrackedSnapshot {
  values: SetpointPatch
  /** Takes the fields as they are when the save is done; false when a reset made it void. */
  markSaved(fields: Fields): boolean
  markFailed(): void
}

/**
 * Reconciles what the user types, what was saved and what the controller reports. It keeps the
 * bookkeeping only; the fields themselves belong to the caller, who passes them in.
 */
export function trackEdits(
  defaults: Fields,
  { receivedOnly, savePairs, unconfirmed }: TrackingOptions,
) {
  const keys = Object.keys(defaults)
  const initial: Fields = receivedOnly
    ? Object.fromEntries(keys.map((key) => [key, undefined]))
    : { ...defaults }
  let reported = initial
  let baseline: Fields = { ...initial }
  const awaiting = new Map(unconfirmed?.awaiting)
  const edited = new Set<string>()
  const savedGeneration = new Map<string, number>()
  const sent = new Map<string, { generation: number; value: SetpointValue }>()
  /** What the service was told to ask of the controller, as far as a screen has shown it. */
  const targets: Targets = Object.fromEntries(unconfirmed?.discarded ?? [])
  const discarded = new Map(unconfirmed?.discarded)
  /** The save on its way: it arrives also when the app is closed before the answer. */
  let running: SetpointPatch = {}
  let snapshots = 0
  let epoch = 0

  const saveIsRunning = (key: string) =>
    (sent.get(key)?.generation ?? 0) > (savedGeneration.get(key) ?? 0)

  /** Whoever enters the value that is shown wants it sent where the service holds another. */
  const isChange = (key: string, value: SetpointValue | undefined) =>
    !Object.is(value, baseline[key]) || !Object.is(value, targets[key] ?? value)

  /** Discarding sends nothing: the controller can still take what the service holds. */
  function noteDiscarded(): void {
    for (const key of keys) {
      const target = targets[key]
      const isOurs =
        awaiting.get(key) === target || (saveIsRunning(key) && sent.get(key)?.value === target)
      if (target !== undefined && target !== null && isOurs) discarded.set(key, target)
    }
  }

  function forgetSettled(): void {
    for (const [key, value] of discarded) {
      // A save on its way can still fail, and then the service goes on holding the value.
      const isReplaced = targets[key] !== value && !(key in running)
      if (isReplaced || reported[key] === value) discarded.delete(key)
    }
  }

  function patchFor(values: Fields): SetpointPatch {
    const changed = keys.filter(
      (key) => edited.has(key) && key in values && isChange(key, values[key]),
    )
    const chosen = new Set(changed)
    for (const pair of savePairs) {
      if (receivedOnly) {
        if (!pair.every((key) => Number.isFinite(values[key])))
          for (const key of pair) chosen.delete(key)
      } else if (pair.some((key) => chosen.has(key)) && pair.every((key) => key in values)) {
        for (const key of pair) chosen.add(key)
      }
    }
    const patch: SetpointPatch = {}
    for (const key of keys) {
      const value = values[key]
      if (chosen.has(key) && value !== undefined) patch[key] = value
    }
    return patch
  }

  return {
    initial,

    edit(key: string, value: SetpointValue | undefined): void {
      if (receivedOnly && !isChange(key, value) && !saveIsRunning(key)) edited.delete(key)
      else edited.add(key)
    },

    reset(values: Fields): Fields {
      noteDiscarded()
      running = {}
      baseline = { ...initial, ...pick(values, keys) }
      reported = { ...baseline }
      awaiting.clear()
      edited.clear()
      savedGeneration.clear()
      sent.clear()
      epoch += 1
      forgetSettled()
      return { ...baseline }
    },

    report(fields: Fields, values: Fields): Fields {
      reported = { ...initial, ...pick(values, keys) }
      forgetSettled()
      const next: Fields = {}
      for (const key of keys) {
        if (awaiting.has(key) && Object.is(awaiting.get(key), reported[key])) {
          awaiting.delete(key)
          if (Object.is(fields[key], reported[key])) edited.delete(key)
        }
        const known = awaiting.has(key) ? awaiting.get(key) : reported[key]
        // A save that seemed to fail may have arrived: what is there already isn't sent once more.
        if (!Object.is(known, baseline[key]) && Object.is(known, fields[key])) edited.delete(key)
        baseline[key] = known
        next[key] = edited.has(key) ? fields[key] : baseline[key]
      }
      return next
    },

    /** Ends the wait for saved values in whose place the service now holds others. */
    replace(fields: Fields, news: Targets): Fields {
      Object.assign(targets, news)
      forgetSettled()
      const next = { ...fields }
      for (const [key, value] of awaiting) {
        const wanted = news[key] ?? value
        if (Object.is(wanted, value) || saveIsRunning(key)) continue
        awaiting.delete(key)
        baseline[key] = reported[key]
        if (!edited.has(key)) next[key] = baseline[key]
      }
      return next
    },

    settle(fields: Fields): void {
      baseline = pick(fields, keys)
      edited.clear()
    },

    snapshot(values: Fields): TrackedSnapshot {
      const patch = patchFor(values)
      const takenIn = epoch
      snapshots += 1
      const generation = snapshots
      for (const [key, value] of Object.entries(patch)) sent.set(key, { generation, value })
      running = patch
      return {
        values: patch,
        markSaved(fields) {
          if (takenIn !== epoch) return false
          running = {}
          for (const [key, value] of Object.entries(patch)) {
            // An older save that ends after a newer one must not bring its value back.
            if ((savedGeneration.get(key) ?? 0) >= generation) continue
            savedGeneration.set(key, generation)
            baseline[key] = value
            // A value that is reported already never waits: no further report would come to end it.
            if (!receivedOnly || Object.is(value, reported[key])) awaiting.delete(key)
            else awaiting.set(key, value)
            if (Object.is(fields[key], value)) edited.delete(key)
          }
          forgetSettled()
          return true
        },
        markFailed() {
          running = {}
        },
      }
    },

    unconfirmed: (): Unconfirmed => ({
      awaiting: [...awaiting, ...Object.entries(running)],
      discarded: [...discarded],
    }),

    isDiscardedWaiting: (): boolean => discarded.size > 0,

    isDirty: (fields: Fields): boolean => [...edited].some((key) => isChange(key, fields[key])),

    isUnconfirmed: (fields: Fields): boolean =>
      receivedOnly &&
      [...edited, ...awaiting.keys()].some((key) => !Object.is(fields[key], reported[key])),
  }
}

export function pick(values: Fields, keys: readonly string[]): Fields {
  return Object.fromEntries(keys.filter((key) => key in values).map((key) => [key, values[key]]))
}
