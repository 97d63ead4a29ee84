export interface FeatureEntry {
  providerEnabled: boolean
  tenantEnabled: boolean
  visible: boolean
  metadata: { name: string; version: string; category: string }
}

export interface FeatureRegistry {
  registry: Record<string, FeatureEntry>
  defaults: { enabled: boolean; visible: boolean }
  coreFeatures: string[]
}

export interface CampaignContent {
  title: string
  body: string
  ctaText: string
  imageUrl?: string
  ctaUrl?: string
}

export interface Campaign {
  id: string
  name: string
  active: boolean
  priority: number
  targetSegments: string[]
  content: CampaignContent
}

function feature(name: string, category = "core", tenantEnabled = true): FeatureEntry {
  return {
    providerEnabled: true,
    tenantEnabled,
    visible: true,
    metadata: { name, version: "1.0.0", category },
  }
}

function campaign(
  id: string,
  name: string,
  priority: number,
  title: string,
  body: string,
  ctaText: string,
): Campaign {
  const content = { title, body, ctaText }
  return { id, name, active: true, priority, targetSegments: ["free"], content }
}

function slot(id: string, type: string, hours: number, dismissible: boolean, campaignId: string) {
  const frequencyConfig = { minIntervalHours: hours, dismissible }
  return { id, type, frequencyConfig, campaignIds: [campaignId] }
}

const features: FeatureRegistry = {
  registry: {
    rooms: feature("Rooms"),
    devices: feature("Devices"),
    organizer: feature("Organizer"),
    history: feature("History"),
    settings: feature("Settings"),
    provisioning: feature("Provisioning"),
    admin: feature("Admin"),
    shops: feature("Shops"),
    branding: feature("Branding"),
    plans: feature("Plans", "optional"),
    local_ai: feature("Local AI", "optional", false),
  },
  defaults: { enabled: true, visible: true },
  coreFeatures: [
    "rooms",
    "devices",
    "organizer",
    "history",
    "settings",
    "provisioning",
    "admin",
    "shops",
    "branding",
  ],
}

const marketing = {
  triggerEveryNTabs: 0,
  displayDurationSeconds: 5,
  campaigns: [
    campaign(
      "campaign-top-banner",
      "Premium Insights",
      1,
      "Upgrade for premium insights",
      "Unlock advanced dashboards and automation templates.",
      "View offer",
    ),
    campaign(
      "campaign-inline-card",
      "Partner Spotlight",
      2,
      "Partner spotlight",
      "Schedule maintenance and supplies with verified partners.",
      "Learn more",
    ),
    campaign(
      "campaign-modal-limited",
      "Limited Release",
      3,
      "Limited release",
      "Get early access to new grow analytics.",
      "Notify me",
    ),
  ],
  slots: [
    slot("modal-low-freq", "modal", 0, true, "campaign-modal-limited"),
    slot("top-banner", "banner", 1, true, "campaign-top-banner"),
    slot("inline-card", "inline", 1, false, "campaign-inline-card"),
  ],
  exposureConfig: { defaultRatio: { free: 1, paid: 0.2 } },
}

const designTokens = {
  colors: {
    background: "#f5f5f5",
    foreground: "#1a1a1a",
    card: "#ffffff",
    popover: "#ffffff",
    border: "#e0e0e0",
    primary: "#1a1a1a",
    primaryForeground: "#f5f5f5",
    secondary: "#ebebeb",
    secondaryForeground: "#1a1a1a",
    accent: "#10b981",
    accentForeground: "#ffffff",
    muted: "#ebebeb",
    mutedForeground: "#6b6b6b",
    destructive: "#f43f5e",
    ring: "#10b981",
    success: "#10b981",
    warning: "#f59e0b",
    error: "#f43f5e",
    info: "#06b6d4",
  },
  radius: {
    sm: "calc(0.625rem - 4px)",
    md: "calc(0.625rem - 2px)",
    lg: "0.625rem",
    xl: "calc(0.625rem + 4px)",
  },
  typography: {
    fontFamily: "'Inter', system-ui, -apple-system, sans-serif",
    fontFamilyMono: "'JetBrains Mono', 'Fira Code', monospace",
    baseSize: "16px",
    scale: 1,
  },
  mode: "light",
}

const loadedAt = new Date().toISOString()

export const DEFAULT_OPERATOR_CONFIG = {
  schemaVersion: "1.0.0",
  tenantId: "caldrimo-mvp-default",
  metadata: {
    version: "1.0.0",
    createdAt: loadedAt,
    modifiedAt: loadedAt,
    checksum: "default",
    source: "local",
  },
  designTokens,
  branding: {
    appName: "Caldrimo",
    companyName: "Caldrimo",
    logos: { horizontal: "/caldrimo_logo.png", icon: "/caldrimo_icon.png" },
    legal: {} as { copyright?: string; termsUrl?: string; privacyUrl?: string },
  },
  layout: {
    navigation: { type: "bottom-tabs", position: "bottom", visible: true },
    header: { visible: true, height: "96px", showLogo: true, showMenuButton: false },
    responsive: { mobileBreakpoint: 640, tabletBreakpoint: 768, desktopBreakpoint: 1024 },
  },
  features,
  marketing,
  i18n: {
    overrides: {} as Record<string, unknown>,
    locale: "en",
    timezone: "UTC",
    dateFormat: "DD/MM/YYYY",
    timeFormat: "24h",
  },
}

export type OperatorConfig = typeof DEFAULT_OPERATOR_CONFIG
export type MarketingConfig = OperatorConfig["marketing"]

export const DEFAULT_OPERATOR_LAYOUT = DEFAULT_OPERATOR_CONFIG.layout
