import { logger } from "@/core/log"
import { isTransferring } from "./model/status"
import {
  LocalAiModels,
  type ModelListener,
  type ModelProgressEvent,
  type ModelStateEvent,
} from "./modelPlugin"

type StateListener = (event: ModelStateEvent) => void

const listeners = new Set<StateListener>()
let transfer: Pick<ModelProgressEvent, "requestId" | "variant"> | null = null
let subscription: Promise<ModelListener> | null = null
let removal: Promise<void> | null = null

/** A new transfer begins: the end of an earlier one must not be taken for its own, nor the other way round. */
export function forgetTransfer(): void {
  transfer = null
}

function belongs({ state, requestId, variant }: ModelStateEvent): boolean {
  if (isTransferring(state)) {
    if (requestId && variant) transfer = { requestId, variant }
    return true
  }
  if (transfer && (transfer.requestId !== requestId || transfer.variant !== variant)) {
    logger.error("MODEL_STATE_EVENT_INVALID", state)
    return false
  }
  if (requestId) transfer = null
  return true
}

function tellAll(event: ModelStateEvent): void {
  if (!belongs(event)) return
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
    if (subscription === own) subscription = null
    throw error
  }
  if (removal) await subscribed()
}

async function unsubscribe(own: Promise<ModelListener>): Promise<void> {
  try {
    await (await own).remove()
  } finally {
    if (subscription === own) subscription = null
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

export const addModelProgressListener = (
  listener: (event: ModelProgressEvent) => void,
): Promise<ModelListener> =>
  LocalAiModels.addListener("modelProgress", (event) => {
    transfer = { requestId: event.requestId, variant: event.variant }
    listener(event)
  })
