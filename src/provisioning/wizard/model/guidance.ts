import type { TextKey } from "@/i18n"
import type { MicroStages } from "@/provisioning/registration"

export type GuideStatus = "idle" | "running" | "success" | "error"

/** The frame counts four steps: going back online belongs to the last one. */
export type FrameStep = 1 | 2 | 3 | 4

export const frameStepOf = (wizardStep: number) => Math.min(Math.max(wizardStep, 1), 4) as FrameStep

export interface GuideInput {
  step: FrameStep
  isChecking: boolean
  isScanning: boolean
  isSubmitting: boolean
  hasError: boolean
  microStages?: Partial<MicroStages>
}

function statusOfStages(stages: Partial<MicroStages> = {}): GuideStatus {
  const states = Object.values(stages).map(({ status }) => status)
  if (states.includes("error")) return "error"
  if (states.length > 0 && states.every((status) => status === "success")) return "success"
  return states.includes("running") ? "running" : "idle"
}

/** What the progress rail shows: any work anywhere in the wizard. */
export function frameStatusFor(input: GuideInput): GuideStatus {
  const stages = statusOfStages(input.microStages)
  if (input.hasError || stages === "error") return "error"
  if (stages === "success" && input.step === 4) return "success"
  const busy = input.isChecking || input.isScanning || input.isSubmitting
  return busy || stages === "running" ? "running" : "idle"
}

/** What the guide talks about: the work of the shown step alone. */
export function narrativeStatusFor(input: GuideInput): GuideStatus {
  if (input.hasError) return "error"
  if (input.step === 2) return input.isChecking ? "running" : "idle"
  if (input.step === 3) return input.isScanning || input.isSubmitting ? "running" : "idle"
  return input.step === 4 ? statusOfStages(input.microStages) : "idle"
}

type NarrativeKey = Extract<TextKey, `provisioning.narrative.${string}`>

interface Narrative {
  title: NarrativeKey
  subtitle: NarrativeKey
  hint?: NarrativeKey
}

const first: Narrative = {
  title: "provisioning.narrative.step1.title",
  subtitle: "provisioning.narrative.step1.subtitle",
  hint: "provisioning.narrative.step1.hint",
}

export const NARRATIVE_KEYS: Record<FrameStep, Record<GuideStatus, Narrative>> = {
  1: {
    idle: first,
    running: first,
    success: {
      title: "provisioning.narrative.step1.success.title",
      subtitle: "provisioning.narrative.step1.success.subtitle",
    },
    error: {
      title: "provisioning.narrative.step1.error.title",
      subtitle: "provisioning.narrative.step1.error.subtitle",
    },
  },
  2: {
    idle: {
      title: "provisioning.narrative.step2.title",
      subtitle: "provisioning.narrative.step2.subtitle",
      hint: "provisioning.narrative.step2.hint",
    },
    running: {
      title: "provisioning.narrative.step2.running.title",
      subtitle: "provisioning.narrative.step2.running.subtitle",
    },
    success: {
      title: "provisioning.narrative.step2.success.title",
      subtitle: "provisioning.narrative.step2.success.subtitle",
      hint: "provisioning.narrative.step2.success.hint",
    },
    error: {
      title: "provisioning.narrative.step2.error.title",
      subtitle: "provisioning.narrative.step2.error.subtitle",
      hint: "provisioning.narrative.step2.error.hint",
    },
  },
  3: {
    idle: {
      title: "provisioning.narrative.step3.title",
      subtitle: "provisioning.narrative.step3.subtitle",
      hint: "provisioning.narrative.step3.hint",
    },
    running: {
      title: "provisioning.narrative.step3.running.title",
      subtitle: "provisioning.narrative.step3.running.subtitle",
      hint: "provisioning.narrative.step3.running.hint",
    },
    success: {
      title: "provisioning.narrative.step3.success.title",
      subtitle: "provisioning.narrative.step3.success.subtitle",
    },
    error: {
      title: "provisioning.narrative.step3.error.title",
      subtitle: "provisioning.narrative.step3.error.subtitle",
      hint: "provisioning.narrative.step3.error.hint",
    },
  },
  4: {
    idle: {
      title: "provisioning.narrative.step4.title",
      subtitle: "provisioning.narrative.step4.subtitle",
    },
    running: {
      title: "provisioning.narrative.step4.running.title",
      subtitle: "provisioning.narrative.step4.running.subtitle",
    },
    success: {
      title: "provisioning.narrative.step4.success.title",
      subtitle: "provisioning.narrative.step4.success.subtitle",
      hint: "provisioning.narrative.step4.success.hint",
    },
    error: {
      title: "provisioning.narrative.step4.error.title",
      subtitle: "provisioning.narrative.step4.error.subtitle",
      hint: "provisioning.narrative.step4.error.hint",
    },
  },
}
