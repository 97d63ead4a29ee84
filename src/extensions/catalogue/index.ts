export {
  EXTENSION_STATUS_ORDER,
  type ExtensionRecord,
  extensionAction,
  type TenantStatus,
} from "./model/records"
export { useExtensionDetail, useExtensions } from "./useExtensions"
