import type { ReactNode } from "react"
import type { HistorySensorId } from "@/history/sensors"

const THERMOMETER = <path d="M14 14.8V5a3 3 0 0 0-6 0v9.8a4.5 4.5 0 1 0 6 0ZM11 9v8" />
const FAN = (
  <>
    <circle cx="9" cy="12" r="1.4" />
    <path d="M9 10.6C6.5 8 7 4.5 9.5 4.5S12 8 9 10.6M10.2 12.7c3.5-.8 5.8 1.8 4.6 4s-4.6 1-4.6-4M7.8 12.7c-1 3.5-4.4 4.1-5.6 2s1.5-4.5 5.6-2" />
  </>
)

const GLYPHS: Record<HistorySensorId, ReactNode> = {
  temp: THERMOMETER,
  temp2: (
    <>
      {THERMOMETER}
      <path d="M17.5 5.5a1.6 1.6 0 0 1 3.2 0c0 1.5-3.2 2.5-3.2 4.5h3.2" strokeWidth="1.5" />
    </>
  ),
  humidity: <path d="M12 3s6.5 6.8 6.5 11.2a6.5 6.5 0 0 1-13 0C5.5 9.8 12 3 12 3Z" />,
  co2: (
    <>
      <circle cx="12" cy="12" r="4.2" />
      <circle cx="4.4" cy="12" r="2.9" />
      <circle cx="19.6" cy="12" r="2.9" />
    </>
  ),
  vpd: <path d="M5 19C3.5 10 9 4.5 20 4c.5 11-5 16.5-13 14.5M4 21c2-5 5-8 9-10" />,
  fanOut: (
    <>
      {FAN}
      <path d="M16 8h6M19.5 5.5 22 8l-2.5 2.5" />
    </>
  ),
  fanIn: (
    <>
      {FAN}
      <path d="M22 8h-6M18.5 5.5 16 8l2.5 2.5" />
    </>
  ),
  light: (
    <>
      <circle cx="12" cy="12" r="4" />
      <path d="M12 2.5v2M12 19.5v2M2.5 12h2M19.5 12h2M5.3 5.3l1.4 1.4M17.3 17.3l1.4 1.4M5.3 18.7l1.4-1.4M17.3 6.7l1.4-1.4" />
    </>
  ),
  ambientLight: (
    <>
      <path d="M12 2v3M7.5 10a4.5 4.5 0 0 1 9 0ZM10.5 10a1.5 1.5 0 0 0 3 0" />
      <path d="M5 14h14v7.5H5ZM12 14v7.5M5 17.75h14" />
    </>
  ),
}

interface HistorySensorIconProps {
  sensor: HistorySensorId
  className?: string
}

export function HistorySensorIcon({ sensor, className }: HistorySensorIconProps) {
  return (
    <svg
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.9"
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
      className={className}
    >
      {GLYPHS[sensor]}
    </svg>
  )
}
