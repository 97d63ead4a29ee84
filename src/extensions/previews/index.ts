export { ExtensionCardPreview, ExtensionHeroPreview } from "./ExtensionPreviews"
