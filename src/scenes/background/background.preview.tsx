import { TAB_SCENES } from "@/scenes/pictures"
import { TabBackgroundCanvas } from "./TabBackgroundCanvas"

const TABS = "overview rooms devices shops organizer inventory history extensions chat settings"

const Frame = ({ name, cosmic }: { name: string; cosmic: boolean }) => (
  <div className="relative h-[600px] overflow-hidden rounded-md border" data-scene={name}>
    <TabBackgroundCanvas tab={name} cosmic={cosmic} cosmicKeys={[name]} />
  </div>
)

export const previews = Object.fromEntries(
  ["a tab without a picture", ...Object.keys(TAB_SCENES)].map((name) => [
    name,
    <Frame key={name} name={name} cosmic={name in TAB_SCENES && !TABS.includes(name)} />,
  ]),
)
