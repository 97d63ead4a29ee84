import type { OrbReading } from "../audioReader"
import type { OrbNode } from "./sphere"
import { CriticalSpring, clamp } from "./spring"

export type OrbState = "idle" | "listening" | "thinking" | "speaking"

const ORB_STATE_TARGETS: Record<
  OrbState,
  { saturation: number; glow: number; spread: number; hueSpeed: number; stiffness: number }
> = {
  idle: { saturation: 48, glow: 0.5, spread: 0.05, hueSpeed: 0.05, stiffness: 42 },
  listening: { saturation: 62, glow: 0.86, spread: 0, hueSpeed: 0.1, stiffness: 150 },
  thinking: { saturation: 55, glow: 0.7, spread: 0.07, hueSpeed: 0.24, stiffness: 60 },
  speaking: { saturation: 64, glow: 0.95, spread: 0.16, hueSpeed: 0.12, stiffness: 150 },
}
const ORB_BASE_HUE = 345
const ORB_HUE_SWING = 58
const ORB_CAMERA_DISTANCE = 3.1
const TILT = 0.3
const RADIUS = 0.375

interface Pulse {
  at: number
  life: number
}

/** What moves the orb: everything that changes with time, and where that puts its nodes. */
export class OrbMotion {
  private state: OrbState = "idle"
  private time = 0
  private angle = 0
  private loudness = 0
  private tone = 0.5
  private treble = 0
  private huePhase = 0
  private bands = [0, 0, 0, 0, 0, 0]
  private pulses: Pulse[] = []
  private lastPulse = 0
  private readonly energySpring = new CriticalSpring(0.12, 80)
  private readonly scaleSpring = new CriticalSpring(1, 90)
  private readonly spinSpring = new CriticalSpring(0, 30)
  private readonly glowSpring = new CriticalSpring(0.5, 40)
  private readonly saturationSpring = new CriticalSpring(48, 40)
  private readonly spreadSpring = new CriticalSpring(0.05, 40)

  get look() {
    return {
      hue: ORB_BASE_HUE + ORB_HUE_SWING * Math.sin(this.huePhase),
      saturation: this.saturationSpring.value,
      glow: this.glowSpring.value,
      energy: this.energySpring.value,
    }
  }

  setState(state: OrbState) {
    if (state === this.state) return
    this.state = state
    const { stiffness } = ORB_STATE_TARGETS[state]
    this.energySpring.stiffness = stiffness
    this.scaleSpring.stiffness = stiffness
  }

  /** Without a reading, nothing is heard. */
  advance(seconds: number, reading: OrbReading | null) {
    const { state } = this
    const targets = ORB_STATE_TARGETS[state]
    const level = reading?.level ?? 0
    this.time += seconds
    this.followSound(seconds, reading)

    const before = this.energySpring.value
    const energy = this.energySpring.to(this.energyTarget(level)).step(seconds)
    this.saturationSpring.to(targets.saturation).step(seconds)
    this.glowSpring.to(targets.glow).step(seconds)
    this.spreadSpring.to(targets.spread).step(seconds)

    const isLive = state === "listening" || state === "speaking"
    const brightness = state === "speaking" ? 0.5 + 1.6 * this.tone : 1
    this.huePhase += seconds * targets.hueSpeed * brightness * (isLive ? 1 + 0.5 * energy : 1)
    const scale = this.scaleTarget(level, reading?.dB ?? -60)
    this.scaleSpring.to(clamp(scale, 0.6, 1.3)).step(seconds)
    this.angle += seconds * this.spinSpring.to(this.spinTarget(level)).step(seconds)
    this.movePulses(seconds, energy - before)
  }

  private followSound(seconds: number, reading: OrbReading | null) {
    const { state, time } = this
    const quick = clamp(10 * seconds, 0, 1)
    const treble = state === "speaking" ? (reading?.treble ?? 0) : 0
    this.tone += ((reading?.tone ?? 0.5) - this.tone) * clamp(4 * seconds, 0, 1)
    this.treble += (treble - this.treble) * quick
    this.bands = this.bands.map((value, band) => {
      const swirl = 0.3 + 0.25 * Math.sin(time * (1 + 0.35 * band) + band)
      const target = reading?.bands[band] ?? (state === "thinking" ? swirl : 0.12)
      return value + (target - value) * quick
    })
  }

  private energyTarget(level: number): number {
    const targets = { idle: 0.12, listening: this.loudness, thinking: 0.34, speaking: level }
    return targets[this.state]
  }

  private spinTarget(level: number): number {
    if (this.state === "thinking") return 0.5
    return this.state === "speaking" && level <= 0.06 ? 0.16 : 0
  }

  private scaleTarget(level: number, dB: number): number {
    const { state, time, tone } = this
    if (state === "thinking") return 1 + 0.02 * Math.sin(1.6 * time)
    if (state === "idle") return 0.97 + 0.03 * Math.sin(0.7 * time)
    const [heard, rise, fall] =
      state === "listening" ? [clamp((dB + 30) / 30, 0, 1), 0.55, 0.12] : [level, 0.5, 0.16]
    this.loudness += (heard - this.loudness) * (heard > this.loudness ? rise : fall)
    return state === "listening"
      ? 0.8 + 0.5 * this.loudness
      : 0.9 + this.loudness * (0.26 + 0.2 * tone)
  }

  private movePulses(seconds: number, rise: number) {
    const { state, time } = this
    const since = time - this.lastPulse
    const isDue = state === "thinking" && since > 0.6
    if (isDue || (state === "speaking" && rise > 0.035 && since > 0.12)) {
      this.pulses.push({ at: 0, life: 1 })
      this.lastPulse = time
    }
    for (const pulse of this.pulses) {
      pulse.at += 1.3 * seconds
      pulse.life -= 0.85 * seconds
    }
    this.pulses = this.pulses.filter(({ life }) => life > 0)
  }

  /** Puts every node where it appears on a canvas of this size. */
  project(nodes: OrbNode[], width: number, height: number) {
    const energy = this.energySpring.value
    const camera = clamp(ORB_CAMERA_DISTANCE - 0.18 * energy, 2.7, 4)
    const radius = RADIUS * Math.min(width, height) * this.scaleSpring.value
    const [sin, cos] = [Math.sin(this.angle), Math.cos(this.angle)]
    const [sinTilt, cosTilt] = [Math.sin(TILT), Math.cos(TILT)]
    for (const node of nodes) {
      const reach = node.shell * this.ripple(node, energy)
      const turned = reach * (node.uz * cos - node.ux * sin)
      const z = reach * node.uy * sinTilt + turned * cosTilt
      const scale = camera / (camera - z)
      node.x = width / 2 + reach * (node.ux * cos + node.uz * sin) * radius * scale
      node.y = height / 2 + (reach * node.uy * cosTilt - turned * sinTilt) * radius * scale
      node.z = z
      node.scale = scale
      node.depth = clamp((z + 1.2) / 2.4, 0, 1)
      node.glow = this.glowOf(node)
    }
  }

  private ripple({ drift, driftSpeed, place, band }: OrbNode, energy: number): number {
    const { state, time } = this
    if (state === "listening") return 1
    const sway = Math.sin(time * driftSpeed + drift)
    const wave = Math.sin(0.5 * time + 4 * Math.PI * place)
    const swell = this.spreadSpring.value * 0.5 * (this.bands[band] ?? 0)
    const stir = state === "speaking" ? 0.5 * (sway + wave) * 0.03 * (0.3 + energy) : 0.022 * sway
    return 1 + swell + stir
  }

  private glowOf({ place, depth }: OrbNode): number {
    if (this.state === "listening") return 0
    let glow = 0.5 * this.treble * (0.4 + depth)
    for (const { at, life } of this.pulses) {
      const apart = Math.abs(place - (at % 1))
      glow += life * Math.exp(-((9 * Math.min(apart, 1 - apart)) ** 2))
    }
    return clamp(glow, 0, 1.4)
  }
}
