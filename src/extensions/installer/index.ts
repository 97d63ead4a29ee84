export { CONFIG_UNAVAILABLE, moduleInstaller } from "./bridge"
export {
  hasModuleUpdate,
  installTargetChannel,
  lacksUsableChannel,
  type ModuleCatalogEntry,
  preferredChannel,
  progressPercent,
  readModules,
} from "./model/catalog"
export { checkLifecycleTransition, isInstalling, type ModuleLifecycle } from "./model/lifecycle"
export { installAndActivate, uninstallModuleSafely } from "./operations"
export { createProgressSubscription } from "./progressSubscription"
