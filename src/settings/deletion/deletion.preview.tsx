import { Card } from "@/core/ui"
import { DeletionGraceCard } from "./DeletionGraceCard"

const grace = { purgeAt: "2026-02-01T00:00:00Z", onCancel() {}, isCancelling: false }

export const previews = {
  "A deletion that can be cancelled": (
    <Card>
      <DeletionGraceCard {...grace} canCancel />
    </Card>
  ),
  "A deletion being cancelled": (
    <Card>
      <DeletionGraceCard {...grace} canCancel isCancelling />
    </Card>
  ),
  "A deletion under way": (
    <Card>
      <DeletionGraceCard {...grace} canCancel={false} />
    </Card>
  ),
}
