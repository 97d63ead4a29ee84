/*
 * Turns lamp strength and hours of light into the light a plant gets in a day, and names the
 * growth stage it suits. Two sliders set the state, and the daily sum and the stage are worked out
 * again at each render, so neither is stored. A third state swaps the page for an explanation,
 * which the phone's back event can close. Loading the script puts the component on window.
 */
import { type CSSProperties, useEffect, useState } from "react"
import type { ModuleHost } from "../host"

/** Moles of light on a square metre in a day. */
const dailyLight = (ppfd: number, hours: number) => (ppfd * hours * 3600) / 1_000_000

/**
 * Must stay sorted by upTo, because the lookup takes the first limit that isn't below the light.
 * 600 µmol/m²s for 12 h makes 25.92 mol, just past 25, so it counts as flowering; the infinite
 * limit catches whatever is above 45.
 */
const STAGES = [
  { upTo: 12, name: "cuttings and seedlings" },
  { upTo: 25, name: "leafy growth" },
  { upTo: 45, name: "flowering" },
  { upTo: Number.POSITIVE_INFINITY, name: "flowering with added CO₂" },
]

function LightHours({ host }: { host: ModuleHost }) {
  const [ppfd, setPpfd] = useState(600)
  const [hours, setHours] = useState(12)
  const [explained, setExplained] = useState(false)
  useBackTo(explained, () => setExplained(false))
  const light = dailyLight(ppfd, hours)

  if (explained) {
    return (
      <section style={page}>
        <h1 style={title}>Daily light</h1>
        <p>
          PPFD says how much light arrives in a second. A plant counts what arrives in a whole day,
          so weaker lamps can shine longer.
        </p>
        <button type="button" style={button} onClick={() => setExplained(false)}>
          Back
        </button>
      </section>
    )
  }
  return (
    <section style={page}>
      <h1 style={title}>Daily light</h1>
      <p>{host.identity.getCurrentUser()?.name}</p>
      <Slider label="PPFD" unit="µmol/m²s" max={1500} value={ppfd} onChange={setPpfd} />
      <Slider label="Light on" unit="h" max={24} value={hours} onChange={setHours} />
      <output style={{ fontSize: "2.25rem" }}>{light.toFixed(1)} mol/m²</output>
      <p>Good for {STAGES.find(({ upTo }) => light <= upTo)?.name}.</p>
      <button type="button" style={button} onClick={() => setExplained(true)}>
        What does it mean?
      </button>
      <small style={{ color: "var(--muted-foreground)" }}>Version {MODULE_VERSION}</small>
    </section>
  )
}

type SliderProps = {
  label: string
  unit: string
  max: number
  value: number
  onChange: (value: number) => void
}

/**
 * Holds no value itself: the parent's state comes back as value. The input reports text, so it is
 * turned into a number before onChange.
 */
function Slider({ label, unit, max, value, onChange }: SliderProps) {
  return (
    <label style={{ display: "grid", gap: 8 }}>
      {label}: {value} {unit}
      <input
        type="range"
        min={0}
        max={max}
        value={value}
        onChange={(event) => onChange(Number(event.target.value))}
      />
    </label>
  )
}

/** The phone's back button asks the module first. */
function useBackTo(active: boolean, goBack: () => void) {
  // Without a dependency list this runs after each render, so the listener calls the current
  // goBack. While inactive none is registered, and the back event keeps its default.
  useEffect(() => {
    if (!active) return
    const handle = (event: Event) => {
      event.preventDefault()
      goBack()
    }
    window.addEventListener("ombrix:back", handle)
    return () => window.removeEventListener("ombrix:back", handle)
  })
}

const title: CSSProperties = { fontSize: "1.375rem", fontWeight: 600 }
const page: CSSProperties = {
  display: "grid",
  gap: 20,
  maxWidth: 480,
  margin: "0 auto",
  padding: 24,
}
const button: CSSProperties = {
  minHeight: 44,
  borderRadius: "var(--radius)",
  background: "var(--primary)",
  color: "var(--primary-foreground)",
}

Object.assign(window, { "OmbrixModule_light-hours": { default: LightHours } })
