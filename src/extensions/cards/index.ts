export { CARD_COLUMNS, CardGrid } from "./CardGrid"
export { LiveBadge } from "./ExtensionCard"
export { ExtensionCategoryIcon } from "./ExtensionCategoryIcon"
