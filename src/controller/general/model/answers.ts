import { z } from "zod"
import type { ClockDocument } from "./deviceTime"
import type { FirmwareComponents } from "./firmware"

const text = z.string().nullable().catch(null)

const clock = z.object({
  policy: z
    .object({
      auto: z.boolean().optional().catch(undefined),
      tz: z.int().optional().catch(undefined),
    })
    .optional()
    .catch(undefined),
  reported: z
    .object({
      date: text,
      time: text,
      reported_at: text,
      device_id: z.string().optional().catch(undefined),
      day_counter: z.int().nullish().catch(null),
    })
    .nullish()
    .catch(null),
  last_requested_at: text,
})

const component = z
  .object({
    version: text,
    avail_version: text,
    update_available: z.boolean().catch(false),
    updated_at: text,
  })
  .optional()
  .catch(undefined)

const firmware = z.object({
  components: z.object({ c3: component, f030: component, f427: component }),
})

/** What can't be read counts as not reported; an answer that is something else altogether fails. */
export const toClockDocument = (answer: unknown): ClockDocument => clock.parse(answer)

export const toFirmwareComponents = (answer: unknown): FirmwareComponents =>
  firmware.parse(answer).components
