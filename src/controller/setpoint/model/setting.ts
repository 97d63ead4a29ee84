import type { SetpointValue } from "./document"

/** One setting of a form, as far as it is known. */
export interface Setting {
  /** What the controller last reported. */
  reported?: SetpointValue
  /** What the service asks of the controller, which may be another person's change. */
  held?: SetpointValue
  /** Entered and not stored by the service, also after a save that failed. */
  typed?: SetpointValue
  /** On its way to the service. */
  sending?: { value: SetpointValue; save: number }
  /** Stored by the service: the form stays with it until the controller reports it. */
  awaiting?: SetpointValue
  /** Sent from here and not reported since: the controller can still take what the service holds. */
  sent: readonly SetpointValue[]
}

function untouched({ sending, awaiting, held, reported }: Setting): SetpointValue | undefined {
  if (sending) return sending.value
  return awaiting !== undefined && awaiting === (held ?? awaiting) ? awaiting : reported
}

export const shown = (setting: Setting) => setting.typed ?? untouched(setting)

export const isUnsaved = ({ typed, sending }: Setting) => typed !== undefined || Boolean(sending)

export const isUnconfirmed = (setting: Setting) => shown(setting) !== setting.reported

/** Discarding sends nothing: the service goes on asking for the value that it got. */
export const isDiscardedWaiting = (setting: Setting) =>
  setting.held !== undefined &&
  setting.sent.includes(setting.held) &&
  setting.held !== setting.reported &&
  setting.held !== shown(setting)

export function enter(setting: Setting, value: SetpointValue | undefined): Setting {
  // Whoever enters the value that is shown wants it sent where the service holds another.
  const isThere =
    value === untouched(setting) && (setting.sending || (setting.held ?? value) === value)
  return { ...setting, typed: isThere ? undefined : value }
}

export function report(setting: Setting, reported: SetpointValue | undefined): Setting {
  const { typed, awaiting, sending, held = reported } = setting
  // A save that seemed to fail, or soon will, may have arrived: it isn't sent once more, unless the
  // service asks for something else, which the controller would take next.
  const hasArrived =
    (sending?.value ?? typed) === reported && reported !== setting.reported && reported === held
  return {
    ...setting,
    reported,
    typed: hasArrived && !sending ? undefined : typed,
    sending: hasArrived ? undefined : sending,
    awaiting: awaiting === reported ? undefined : awaiting,
    sent: setting.sent.filter((value) => value !== reported),
  }
}

export const discard = ({ held, sent }: Setting, reported: SetpointValue | undefined): Setting =>
  report({ held, sent }, reported)

export function send(setting: Setting, save: number): Setting {
  const value = shown(setting)
  if (value === undefined) return setting
  return {
    ...setting,
    typed: undefined,
    sending: { value, save },
    sent: [...setting.sent, value],
  }
}

/** An older save that ends after a newer one changes nothing. */
export function endSave(setting: Setting, save: number, isStored: boolean): Setting {
  const { sending, typed, reported } = setting
  if (sending?.save !== save) return setting
  const { value } = sending
  if (!isStored) return { ...setting, sending: undefined, typed: typed ?? value }
  const stored = { ...setting, sending: undefined, held: value, awaiting: value }
  // A value that is reported already never waits: no further report would come to end it.
  return report(stored, reported)
}
