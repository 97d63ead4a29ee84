import { Info, OctagonAlert, TriangleAlert } from "lucide-react"

/** The levels that a notification can have; each has a channel, and so a sound, on the phone. */
export const NOTIFICATION_LEVELS = [
  {
    id: "info",
    icon: <Info className="text-metric-humidity" />,
    enabledKey: "notif_info_enabled",
    labelKey: "settings.notif_level_info",
  },
  {
    id: "warning",
    icon: <TriangleAlert className="text-warn" />,
    enabledKey: "notif_warning_enabled",
    labelKey: "settings.notif_level_warning",
  },
  {
    id: "critical",
    icon: <OctagonAlert className="text-danger" />,
    enabledKey: "notif_critical_enabled",
    labelKey: "settings.notif_level_critical",
  },
] as const
