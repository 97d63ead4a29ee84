import { BUILD_CONFIG } from "./buildConfig"

export interface FeatureFlags {
  aiChat: boolean
  localAi: boolean
  shops: boolean
  ombricrop: boolean
  ombriX: boolean
  logicEngine: boolean
  tagRoutines: boolean
  tagFreeLabels: boolean
  experts: boolean
}

/** The assistant is off in every build; only development and test builds can switch it on. */
export function featuresOf(mode: string, assistant = false): FeatureFlags {
  const unfinished = mode !== "production"
  const withAssistant = unfinished && assistant
  return {
    aiChat: withAssistant,
    localAi: withAssistant,
    shops: unfinished,
    ombricrop: unfinished,
    ombriX: unfinished,
    logicEngine: unfinished,
    tagRoutines: unfinished,
    tagFreeLabels: unfinished,
    experts: unfinished,
  }
}

export const features = featuresOf(BUILD_CONFIG.MODE, BUILD_CONFIG.ASSISTANT)
