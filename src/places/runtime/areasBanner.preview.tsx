import { AreasBannerCard } from "./AreasBanner"
import { areasBannerFor } from "./model/areasBanner"
import type { AreasStatus } from "./status"

const framed = (status: AreasStatus) => (
  <div className="relative h-72 transform-gpu">
    <AreasBannerCard banner={areasBannerFor(status)!} />
  </div>
)

export const previews = {
  "Data of a newer app": framed({ kind: "blocked", reason: "schema-too-new", detail: "" }),
  "Opening failed": framed({ kind: "blocked", reason: "error", detail: "" }),
  "App without local storage": framed({
    kind: "unavailable",
    reasonKey: "areas.unavailable_no_plugin",
  }),
}
