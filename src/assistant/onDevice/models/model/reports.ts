/*
 * Turns what the phone reports, typed as unknown, into the types that the store works with. Whole
 * answers, status and catalog, are parsed strictly and throw when they don't fit, while events
 * yield null so that a bad one can be dropped. Within a status, damaged details fall back to null
 * or "0" instead of spoiling the rest.
 */
import { z } from "zod"
import { LOCAL_MODEL_VARIANT_IDS } from "@/assistant/onDevice/variants"
import { readableList } from "@/core/answers"
import type { LocalModelStatus } from "./status"
import type { ModelProgressEvent, ModelStateEvent } from "./transfer"

const variant = z.enum(LOCAL_MODEL_VARIANT_IDS)
const transferState = z.enum(["downloading", "paused", "verifying"])
const state = z.enum([
  "unavailable",
  "not_installed",
  "installed",
  "error",
  ...transferState.options,
])
/**
 * Sizes leave as strings whichever way they came: 1024 and "1024" both give "1024". Strings aren't
 * turned into numbers on the way, so long ones lose no digits; negative numbers and fractions are
 * refused.
 */
const digits = z.union([z.string().regex(/^\d+$/), z.int().nonnegative()]).transform(String)
const text = z.string().nullable().catch(null)

/**
 * An unknown `state` makes the whole parse fail; a broken `active` merely reads as no download.
 */
const status = z.object({
  state,
  manifestVersion: text,
  installed: z.object({ variant }).nullable().catch(null),
  active: z
    .object({
      requestId: z.string(),
      variant,
      state: transferState,
      downloadedBytes: digits.catch("0"),
      totalBytes: digits.catch("0"),
    })
    .nullable()
    .catch(null),
  errorCode: text,
})

const catalogEntry = z.object({
  variant,
  sizeBytes: digits,
  minAvailMemBytes: digits.optional().catch(undefined),
})

export type ModelCatalogEntry = z.infer<typeof catalogEntry>

/** The signed list of models that can be downloaded. */
const catalog = z.object({ variants: readableList(catalogEntry) })

export type ModelCatalog = z.infer<typeof catalog>

export const readStatus = (report: unknown): LocalModelStatus => status.parse(report)

export const readCatalog = (report: unknown): ModelCatalog => catalog.parse(report)

const stateEvent = z.object({
  state,
  requestId: z.string().optional(),
  variant: variant.optional(),
  errorCode: text.optional(),
})

export const readStateEvent = (report: unknown): ModelStateEvent | null =>
  stateEvent.safeParse(report).data ?? null

const progressEvent = z.object({
  requestId: z.string(),
  state: transferState.optional(),
  downloadedBytes: digits.optional(),
  totalBytes: digits.optional(),
})

export const readProgressEvent = (report: unknown): ModelProgressEvent | null =>
  progressEvent.safeParse(report).data ?? null
