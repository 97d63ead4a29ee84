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

export function featuresOf(mode: string): FeatureFlags {
  const unfinished = mode !== "production"
  return {
    aiChat: false,
    localAi: false,
    shops: unfinished,
    ombricrop: unfinished,
    ombriX: unfinished,
    logicEngine: unfinished,
    tagRoutines: unfinished,
    tagFreeLabels: unfinished,
    experts: unfinished,
  }
}

export const features = featuresOf(BUILD_CONFIG.MODE)
