/*
 * Builds small frozen records of what a question will use or has used, and of what voice input
 * involves. Both question receipts take their lists from one copying step, which puts them in a
 * fixed order and cuts the tie to the caller's objects. The summary for the screen is drawn from
 * the later receipt.
 */
import type { EntityReference } from "@/assistant/context/screen"
import type { Period } from "./envelope"

type Provider = "local" | "cloud"

interface PreUseReceipt {
  phase: "PREVIO"
  tab: string
  entities: EntityReference[]
  period: Period | null
  tools: string[]
  provider: Provider
  possibleCost: string | null
}

interface PosteriorReceipt {
  phase: "POSTERIOR"
  tab: string
  usedEntities: EntityReference[]
  usedPeriod: Period | null
  usedTools: string[]
  usedProvider: Provider
}

export interface VoiceReceipt {
  phase: "PREVIO_VOZ"
  categories: readonly ["audio_capture", "cloud_stt"]
}

/** What a question will use, what it has used, or what listening will use. */
export type ContextReceipt = Readonly<PreUseReceipt | PosteriorReceipt | VoiceReceipt>

interface Use {
  tab: string
  entities: EntityReference[]
  period: Period | null
  tools: readonly string[]
  provider: Provider
}

/**
 * Compares by code units, not by locale, so the order is the same in any language.
 */
const byId = (one: EntityReference, other: EntityReference) =>
  one.id === other.id ? 0 : one.id < other.id ? -1 : 1

/**
 * Sorting works in place, so it is done on copies: tools ["b", "a"] come out as ["a", "b"] while
 * the caller's array keeps its order. Duplicates stay, and a null period stays null.
 */
const copied = ({ entities, period, tools }: Use) => ({
  entities: entities.map(({ id, type }) => ({ id, type })).sort(byId),
  period: period && { from: period.from, to: period.to },
  tools: [...tools].sort(),
})

export function buildPreUseReceipt(use: Use): Readonly<PreUseReceipt> {
  const { tab, provider } = use
  return Object.freeze({ phase: "PREVIO", tab, ...copied(use), provider, possibleCost: null })
}

function buildPosteriorReceipt(use: Use): Readonly<PosteriorReceipt> {
  const { entities, period, tools } = copied(use)
  return Object.freeze({
    phase: "POSTERIOR",
    tab: use.tab,
    usedEntities: entities,
    usedPeriod: period,
    usedTools: tools,
    usedProvider: use.provider,
  })
}

const VOICE_RECEIPT: VoiceReceipt = {
  phase: "PREVIO_VOZ",
  categories: ["audio_capture", "cloud_stt"],
}

/**
 * The spread makes a new object to freeze; the categories array is shared between the receipts.
 */
export const buildVoiceReceipt = (): Readonly<VoiceReceipt> => Object.freeze({ ...VOICE_RECEIPT })

export interface PosteriorSummary {
  provider: Provider
  tools: string[]
}

export function summarizePosterior(use: Use): PosteriorSummary {
  const { usedProvider, usedTools } = buildPosteriorReceipt(use)
  return { provider: usedProvider, tools: usedTools }
}
