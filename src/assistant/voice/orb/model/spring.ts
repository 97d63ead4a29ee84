const LONGEST_STEP = 0.012

/** Moves to its target without swinging, as long as the stiffness stays what it was at first. */
export class CriticalSpring {
  value: number
  stiffness: number
  private velocity = 0
  private target: number
  private readonly damping: number

  constructor(value = 0, stiffness = 90) {
    this.value = value
    this.stiffness = stiffness
    this.target = value
    this.damping = 2 * Math.sqrt(stiffness)
  }

  to(target: number): this {
    this.target = target
    return this
  }

  /** Small steps keep a stiff spring calm on a slow display. */
  step(seconds: number): number {
    const steps = Math.max(1, Math.ceil(seconds / LONGEST_STEP))
    const span = seconds / steps
    for (let done = 0; done < steps; done++) {
      const pull = -this.stiffness * (this.value - this.target) - this.damping * this.velocity
      this.velocity += pull * span
      this.value += this.velocity * span
    }
    return this.value
  }
}

export const clamp = (value: number, low: number, high: number) =>
  Math.min(high, Math.max(low, value))
