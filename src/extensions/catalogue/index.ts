export {
  EXTENSION_STATUS_ORDER,
  type ExtensionRecord,
  extensionAction,
  type TenantStatus,
} from "./model/records"
export { extensionQueries, useExtensionDetail, useExtensions } from "./useExtensions"
export { visibleExtensionSlugs } from "./visibleSlugs"
