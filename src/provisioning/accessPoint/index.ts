export {
  ControllerRefusal,
  getDeviceHealth,
  pushBootstrapCa,
  type ScannedNetwork,
  scanDeviceNetworks,
  sendDeviceNetworkConfig,
  startDeviceProvisioning,
} from "./deviceApi"
export { type BootstrapCaBundle, caBundleText } from "./model/caBundle"
export {
  DEFAULT_MODEL,
  DEFAULT_SSID_PREFIX,
  deviceAccessPointSsid,
  findProvisionableModel,
  modelsOfBrand,
  PROVISIONING_BRANDS,
  type ProvisionableDeviceModel,
} from "./model/models"
export { WifiBind } from "./wifiBind"
