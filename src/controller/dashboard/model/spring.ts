export interface Spring {
  position: number
  velocity: number
}

export const SPRING_PRESETS = {
  fast: { stiffness: 80, damping: 17.9 },
  normal: { stiffness: 12, damping: 6.93 },
  slow: { stiffness: 3, damping: 3.46 },
} as const

export type SpringPreset = keyof typeof SPRING_PRESETS

const LONGEST_STEP_S = 0.033

export function stepSpring(
  { position, velocity }: Spring,
  target: number,
  preset: SpringPreset,
  elapsedSeconds: number,
): Spring {
  const { stiffness, damping } = SPRING_PRESETS[preset]
  // A frame's time is that of its start, which a busy page may reach before the reading came.
  const dt = Math.min(Math.max(elapsedSeconds, 0), LONGEST_STEP_S)
  const next = velocity + ((target - position) * stiffness - velocity * damping) * dt
  return { position: position + next * dt, velocity: next }
}

export const isAtRest = ({ position, velocity }: Spring, target: number): boolean =>
  Math.abs(target - position) < 0.01 && Math.abs(velocity) < 0.05
