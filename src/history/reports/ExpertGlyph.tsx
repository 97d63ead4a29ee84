import type { ReactNode } from "react"

const GLYPHS: Record<string, ReactNode> = {
  period_summary: <path d="M6 3h9l4 4v14H6ZM15 3v4h4M9.5 11h6M9.5 14.5h6M9.5 18h3.5" />,
  sensor_watch: <path d="M2.5 12.5h4l2.5-7 4.5 13 2.5-6h5.5" />,
  climate_diagnosis: (
    <path d="M12 3s6.5 6.800 6.5 11.200a6.5 6.5 0 0 1-13 0C5.5 9.800 12 3 12 3Z" />
  ),
  airflow_light_audit: (
    <>
      <circle cx="12" cy="12" r="4" />
      <path d="M12 2.5v2M12 19.5v2M2.5 12h2M19.5 12h2M5.300 5.300l1.400 1.400M17.300 17.300l1.400 1.400M5.300 18.700l1.400-1.400M17.300 6.700l1.400-1.400" />
    </>
  ),
  climate_calculator: (
    <>
      <rect x="5" y="3" width="14" height="18" rx="2" />
      <path d="M8.5 6.5h7v3h-7ZM8.5 13.5h.01M12 13.5h.01M15.5 13.5h.01M8.5 17h.01M12 17h.01M15.5 17h.01" />
    </>
  ),
  short_forecast: <path d="M3 18.5 9 12l4 3.5 7.5-9M15 6.5h5.5V12" />,
  daily_report: (
    <path d="M4 5h13v14H6a2 2 0 0 1-2-2ZM17 9h3v8a2 2 0 0 1-2 2h-1M7.5 9h6M7.5 12.5h6M7.5 16h3.5" />
  ),
}

/** An expert without a drawing of its own has an empty one. */
export function ExpertGlyph({ expertId, className }: { expertId: string; className?: string }) {
  return (
    <svg
      viewBox="0 0 24 24"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.7"
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden="true"
      data-testid={`expert-glyph-${expertId}`}
      className={className}
    >
      {GLYPHS[expertId]}
    </svg>
  )
}
