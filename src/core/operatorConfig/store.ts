import { create } from "zustand"
import { DEFAULT_OPERATOR_CONFIG, type OperatorConfig } from "./model/defaults"
import type { MarketingSlot } from "./model/timing"

type UsedConfig = Pick<OperatorConfig, "marketing" | "features">

interface OperatorConfigStore extends UsedConfig {
  setOperatorConfig(config: UsedConfig): void
}

export const useOperatorConfigStore = create<OperatorConfigStore>((set) => ({
  marketing: DEFAULT_OPERATOR_CONFIG.marketing,
  features: DEFAULT_OPERATOR_CONFIG.features,
  setOperatorConfig: ({ marketing, features }) => set({ marketing, features }),
}))

interface MarketingUiStore {
  isModalOpen: boolean
  tabSwitchCount: number
  setModalOpen(open: boolean): void
  openModal(): void
  incrementTabSwitch(): void
}

export const useMarketingUiStore = create<MarketingUiStore>((set) => ({
  isModalOpen: false,
  tabSwitchCount: 0,
  setModalOpen: (isModalOpen) => set({ isModalOpen }),
  openModal: () => set({ isModalOpen: true }),
  incrementTabSwitch: () => set(({ tabSwitchCount }) => ({ tabSwitchCount: tabSwitchCount + 1 })),
}))

interface OwnerLogos {
  logo_horizontal: string
  logo_icon: string
}

interface OwnerBranding {
  owner: Partial<OwnerLogos>
  marketing?: { slots?: Record<string, MarketingSlot | undefined> }
}

interface BrandingOwnerStore {
  branding: OwnerBranding
  activeThemeId: string
  setBrandingOwnerLogos(logos: OwnerLogos): void
}

export const useBrandingOwnerStore = create<BrandingOwnerStore>((set) => ({
  branding: { owner: {} },
  activeThemeId: "default",
  setBrandingOwnerLogos: ({ logo_horizontal, logo_icon }) =>
    set(({ branding }) => ({
      branding: { ...branding, owner: { ...branding.owner, logo_horizontal, logo_icon } },
    })),
}))
