interface ProvisioningBrand {
  id: string
  displayName: string
  logo: `/${string}`
}

export interface ProvisionableDeviceModel {
  id: string
  brand: string
  displayName: string
  ssidPrefix: string
  image: `/${string}`
  deviceTypeBackend: string
  dashboardId: string
}

export const PROVISIONING_BRANDS: readonly ProvisioningBrand[] = [
  {
    id: "velkor",
    displayName: "Velkor",
    logo: "/operators/velkor/velkor-logo/velkor-logo.png",
  },
  {
    id: "tavrin",
    displayName: "Tavrin",
    logo: "/operators/tavrin/tavrin-logo-lockup/tavrin-logo-lockup-blue.svg",
  },
]

export const DEFAULT_MODEL: ProvisionableDeviceModel = {
  id: "velkor_morvik_ac_ec",
  brand: "velkor",
  displayName: "Velkor Morvik AC-EC",
  ssidPrefix: "Velkor_Morvik_AC_EC",
  image: "/device-icons/velkor-morvik-ac-ec.png",
  deviceTypeBackend: "co2_fan_controller",
  dashboardId: "velkor_morvik_ac_ec",
}

const PROVISIONABLE_DEVICES: readonly ProvisionableDeviceModel[] = [
  DEFAULT_MODEL,
  {
    id: "velkor_morvik_ec",
    brand: "velkor",
    displayName: "Velkor Morvik EC",
    ssidPrefix: "Velkor_Morvik_EC",
    image: "/device-icons/velkor-morvik-ec.png",
    deviceTypeBackend: "co2_fan_controller",
    dashboardId: "velkor_morvik_ec",
  },
  {
    id: "tavrin_ac_ec",
    brand: "tavrin",
    displayName: "Ulvam CO2 Controller AC-EC",
    ssidPrefix: "Ulvam_CO2_AC_EC",
    image: "/device-icons/tavrin-ulvam-co2-ac-ec.png",
    deviceTypeBackend: "co2_fan_controller",
    dashboardId: "tavrin_ac_ec",
  },
]

export const DEFAULT_SSID_PREFIX = "Velkor_Morvik_EC"

export function findProvisionableModel(modelId: string): ProvisionableDeviceModel | undefined {
  return PROVISIONABLE_DEVICES.find(({ id }) => id === modelId)
}

export function modelsOfBrand(brandId: string): ProvisionableDeviceModel[] {
  return PROVISIONABLE_DEVICES.filter(({ brand }) => brand === brandId)
}

/** The name of the Wi-Fi network that a controller opens while it waits to be set up. */
export function deviceAccessPointSsid(mac: string, prefix: string): string {
  return `${prefix}_${mac.replaceAll(":", "").slice(-6).toUpperCase()}`
}
