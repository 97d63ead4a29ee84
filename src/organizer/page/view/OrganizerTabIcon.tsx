import type { ReactNode } from "react"
import type { OrganizerTab } from "./tabs"

const DRAWINGS: Record<OrganizerTab, ReactNode> = {
  timeline: (
    <>
      <path d="M6 3v18" />
      <rect x="9" y="4" width="11" height="3.6" rx="1.8" />
      <rect x="9" y="10.2" width="7" height="3.6" rx="1.8" />
      <rect x="9" y="16.4" width="9" height="3.6" rx="1.8" />
    </>
  ),
  calendar: (
    <>
      <rect x="3.5" y="5" width="17" height="15.5" rx="3" />
      <path d="M3.5 9.5h17M8 3v4M16 3v4" />
      <path d="M8 13h.01M12 13h.01M16 13h.01M8 16.7h.01M12 16.7h.01" strokeWidth="2.2" />
    </>
  ),
  tasks: (
    <>
      <rect x="3.8" y="3.8" width="16.4" height="16.4" rx="4.5" />
      <path d="m8 12.3 2.8 2.8L16.2 9.4" />
    </>
  ),
  events: (
    <>
      <path d="M6 21V4" />
      <path d="M6 4.6c3.8-2 7.2 2 12.5 0v9c-5.3 2-8.7-2-12.5 0" />
    </>
  ),
  notes: (
    <>
      <path d="M14.5 3.5H7A2.5 2.5 0 0 0 4.5 6v12A2.5 2.5 0 0 0 7 20.5h10a2.5 2.5 0 0 0 2.5-2.5V8.5z" />
      <path d="M14.5 3.5v5h5M8.5 13h7M8.5 16.5h4.5" />
    </>
  ),
}

export function OrganizerTabIcon({ tab }: { tab: OrganizerTab }) {
  return (
    <svg
      viewBox="0 0 24 24"
      aria-hidden="true"
      fill="none"
      stroke="currentColor"
      strokeWidth="1.7"
      strokeLinecap="round"
      strokeLinejoin="round"
      className="size-6"
    >
      {DRAWINGS[tab]}
    </svg>
  )
}
