const DURATION_PRESETS_MIN = [5, 15, 30, 60, 90, 120, 240] as const
export const DEFAULT_CREATE_DURATION_MIN = 30

export const durationChoices = (current: number): number[] =>
  [...new Set([...DURATION_PRESETS_MIN, current])].sort((a, b) => a - b)
