export {
  type FieldGroup,
  fieldGroups,
  type SettingsField,
  schemaFallbackFields,
} from "./model/fields"
export { FIELD_GROUPS, fieldMetaOf, fieldModesOf } from "./model/fieldTable"
export { functionName, PALETTE_GROUPS, type PaletteItem, paletteItems } from "./model/palette"
export { type SettingsSummary, settingsSummary } from "./model/settingsSummary"
