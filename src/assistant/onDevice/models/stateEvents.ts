/*
 * Spreads the phone's state events to any number of listeners over one native subscription. The
 * first listener opens it and the last one to leave closes it. Opening and closing are
 * asynchronous and may overlap, so `subscription` and `removal` hold the promises that later calls
 * wait for.
 */
import { logger } from "@/core/log"
import { readStateEvent } from "./model/reports"
import type { ModelStateEvent } from "./model/transfer"
import { LocalAiModels, type ModelListener } from "./modelPlugin"

type StateListener = (event: ModelStateEvent) => void

const listeners = new Set<StateListener>()
let subscription: Promise<ModelListener> | null = null
let removal: Promise<void> | null = null

function tellAll(reported: unknown): void {
  const event = readStateEvent(reported)
  if (!event) {
    logger.error("MODEL_STATE_EVENT_INVALID", reported)
    return
  }
  // Goes over a copy, since a listener may remove itself or add others while it is told.
  for (const listener of [...listeners]) {
    try {
      listener(event)
    } catch (error) {
      logger.error("MODEL_STATE_SUBSCRIBER_FAILED", error)
    }
  }
}

async function subscribed(): Promise<void> {
  while (removal) await removal.catch(() => undefined)
  subscription ??= LocalAiModels.addListener("modelState", tellAll)
  const own = subscription
  try {
    await own
  } catch (error) {
    // Clears the failed promise so that a later call can try again, but not a newer one that took
    // its place.
    if (subscription === own) subscription = null
    throw error
  }
  // A removal that began during the wait is taking this subscription away, so another is needed.
  if (removal) await subscribed()
}

async function unsubscribe(own: Promise<ModelListener>): Promise<void> {
  try {
    await (await own).remove()
  } finally {
    if (subscription === own) subscription = null
    // Must be cleared before `subscribed` runs below, which would otherwise wait for the very
    // promise that waits for it.
    removal = null
  }
  if (listeners.size > 0) await subscribed()
}

/** All listeners share one subscription to the phone's download manager. */
export async function addModelStateListener(listener: StateListener): Promise<ModelListener> {
  listeners.add(listener)
  try {
    await subscribed()
  } catch (error) {
    listeners.delete(listener)
    throw error
  }
  return {
    async remove() {
      listeners.delete(listener)
      if (listeners.size > 0 || !subscription) return
      removal ??= unsubscribe(subscription)
      await removal
    },
  }
}
