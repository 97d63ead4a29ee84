import { DEFAULT_MODEL, findProvisionableModel } from "@/provisioning/accessPoint"
import type { MicroStages } from "@/provisioning/registration"

/** What the controller was told, as far as the later steps need it. */
export interface ProvisioningConfig {
  ssid: string
  pairingCode: string
  /** The app's traffic went over the controller's network, so it is back on the Internet by itself. */
  networkBound: boolean
}

export interface ProvisioningWizardState {
  step: number
  selectedModelId: string
  selectedDeviceType: string
  deviceMac: string | null
  config: ProvisioningConfig | null
  microStages: Partial<MicroStages>
  isChecking: boolean
  isScanning: boolean
  isSubmitting: boolean
  stepError: boolean
}

export type WizardAction =
  | { type: "NEXT_STEP" | "PREV_STEP" | "RESET" }
  | { type: "SET_STEP"; step: number }
  | { type: "SET_MODEL"; modelId: string }
  | { type: "SET_MAC"; mac: string }
  | { type: "SET_CONFIG"; config: ProvisioningConfig }
  | { type: "SET_ERROR"; error: boolean }
  | { type: "SET_CHECKING"; checking: boolean }
  | { type: "SET_SCANNING"; scanning: boolean }
  | { type: "SET_SUBMITTING"; submitting: boolean }
  | { type: "SET_MICRO_STAGES"; stages: MicroStages }
  | { type: "GO_ON"; kept: Partial<KeptSetUp>; now: number }

export const INITIAL_WIZARD: ProvisioningWizardState = {
  step: 1,
  selectedModelId: DEFAULT_MODEL.id,
  selectedDeviceType: DEFAULT_MODEL.deviceTypeBackend,
  deviceMac: null,
  config: null,
  microStages: {},
  isChecking: false,
  isScanning: false,
  isSubmitting: false,
  stepError: false,
}

/** All that is needed to claim a controller which has left for the home's Wi-Fi. */
export interface KeptSetUp {
  at: number
  modelId: string
  deviceMac: string
  config: ProvisioningConfig
}

/** Once it is in the account, whoever adds a device brings another one. */
export const isLeftToClaim = ({ step, isSubmitting, microStages }: ProvisioningWizardState) =>
  step >= 4 && isSubmitting && microStages.claim?.status !== "success"

/** Later the pairing code is void, and whoever comes brings another controller. */
const LONGEST_BREAK_MS = 60 * 60_000

function goOn(kept: Partial<KeptSetUp>, now: number): ProvisioningWizardState {
  const { at = 0, modelId = "", deviceMac, config } = kept
  const isRecent = Math.abs(now - at) < LONGEST_BREAK_MS
  if (!isRecent || !deviceMac || !config?.pairingCode) return INITIAL_WIZARD
  return {
    ...provisioningReducer(INITIAL_WIZARD, { type: "SET_MODEL", modelId }),
    step: config.networkBound ? 5 : 4,
    deviceMac,
    config,
    isSubmitting: true,
  }
}

export function provisioningReducer(
  state: ProvisioningWizardState,
  action: WizardAction,
): ProvisioningWizardState {
  switch (action.type) {
    case "NEXT_STEP":
      return { ...state, step: Math.min(state.step + 1, 5) }
    case "PREV_STEP":
      return { ...state, step: Math.max(state.step - 1, 1) }
    case "SET_STEP":
      return { ...state, step: action.step }
    case "SET_MODEL": {
      const model = findProvisionableModel(action.modelId)
      if (!model) return state
      return {
        ...state,
        selectedModelId: model.id,
        selectedDeviceType: model.deviceTypeBackend,
        stepError: false,
      }
    }
    case "SET_MAC":
      return { ...state, deviceMac: action.mac, stepError: false }
    case "SET_CONFIG":
      return { ...state, config: action.config, stepError: false }
    case "SET_ERROR":
      return { ...state, stepError: action.error }
    case "SET_CHECKING":
      return { ...state, isChecking: action.checking }
    case "SET_SCANNING":
      return { ...state, isScanning: action.scanning }
    case "SET_SUBMITTING":
      return { ...state, isSubmitting: action.submitting }
    case "SET_MICRO_STAGES":
      return { ...state, microStages: action.stages }
    case "GO_ON":
      return state === INITIAL_WIZARD ? goOn(action.kept, action.now) : state
    case "RESET":
      return INITIAL_WIZARD
  }
}
