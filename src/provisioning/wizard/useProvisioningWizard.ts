import { useCallback, useMemo, useReducer } from "react"
import { useUnfinished } from "@/core/unfinished"
import { DEFAULT_MODEL, findProvisionableModel } from "@/provisioning/accessPoint"
import type { MicroStages } from "@/provisioning/registration"
import {
  INITIAL_WIZARD,
  isLeftToClaim,
  type KeptSetUp,
  type ProvisioningConfig,
  provisioningReducer,
} from "./model/wizardState"

/** Once the controller has left for the home's Wi-Fi, only this set-up knows how to claim it. */
function useKeptWizard() {
  const wizard = useReducer(provisioningReducer, INITIAL_WIZARD)
  const [state, dispatch] = wizard
  const { selectedModelId: modelId, deviceMac, config } = state
  const isUnclaimed = isLeftToClaim(state)
  const setUp = useMemo((): KeptSetUp | null => {
    if (!isUnclaimed || !deviceMac || !config) return null
    return { at: Date.now(), modelId, deviceMac, config }
  }, [isUnclaimed, modelId, deviceMac, config])
  const goOn = useCallback(
    (kept: KeptSetUp) => dispatch({ type: "GO_ON", kept, now: Date.now() }),
    [],
  )
  useUnfinished("set-up", setUp, goOn)
  return wizard
}

export function useProvisioningWizard() {
  const [state, dispatch] = useKeptWizard()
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
    [dispatch],
  )
  const selectedModel = findProvisionableModel(state.selectedModelId) ?? DEFAULT_MODEL
  return { ...state, ...actions, selectedModel, ssidPrefix: selectedModel.ssidPrefix }
}

export type ProvisioningWizard = ReturnType<typeof useProvisioningWizard>
