import { useMemo, useReducer } from "react"
import { DEFAULT_MODEL, findProvisionableModel } from "@/provisioning/accessPoint"
import type { MicroStages } from "@/provisioning/registration"
import { INITIAL_WIZARD, type ProvisioningConfig, provisioningReducer } from "./model/wizardState"

export function useProvisioningWizard() {
  const [state, dispatch] = useReducer(provisioningReducer, INITIAL_WIZARD)
  const actions = useMemo(
    () => ({
      nextStep: () => dispatch({ type: "NEXT_STEP" }),
      prevStep: () => dispatch({ type: "PREV_STEP" }),
      setStep: (step: number) => dispatch({ type: "SET_STEP", step }),
      setModel: (modelId: string) => dispatch({ type: "SET_MODEL", modelId }),
      setMac: (mac: string) => dispatch({ type: "SET_MAC", mac }),
      setConfig: (config: ProvisioningConfig) => dispatch({ type: "SET_CONFIG", config }),
      setError: (error: boolean) => dispatch({ type: "SET_ERROR", error }),
      setChecking: (checking: boolean) => dispatch({ type: "SET_CHECKING", checking }),
      setScanning: (scanning: boolean) => dispatch({ type: "SET_SCANNING", scanning }),
      setSubmitting: (submitting: boolean) => dispatch({ type: "SET_SUBMITTING", submitting }),
      setMicroStages: (stages: MicroStages) => dispatch({ type: "SET_MICRO_STAGES", stages }),
      reset: () => dispatch({ type: "RESET" }),
    }),
    [],
  )
  const selectedModel = findProvisionableModel(state.selectedModelId) ?? DEFAULT_MODEL
  return { ...state, ...actions, selectedModel, ssidPrefix: selectedModel.ssidPrefix }
}

export type ProvisioningWizard = ReturnType<typeof useProvisioningWizard>
