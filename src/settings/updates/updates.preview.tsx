/*
 * Draws an UpdateRow for each listed phase, with a fixed version and handlers that do nothing, to
 * compare them on one card.
 */
import { Card } from "@/core/ui"
import { type UpdatePhase, UpdateRow } from "./UpdateRow"

/**
 * Leaves out "blocked", which UpdateRow draws just like "idle".
 */
const PHASES: UpdatePhase[] = ["idle", "checking", "up-to-date", "update-available", "downloading"]

export const previews = {
  "The phases of an update": (
    <Card className="divide-y">
      {PHASES.map((phase) => (
        <UpdateRow
          key={phase}
          phase={phase}
          latestVersion="2.0.0"
          onCheck={() => {}}
          onDownload={() => {}}
        />
      ))}
    </Card>
  ),
}
