export {
  type CompatibilityState,
  evaluateLocalAiPolicy,
  LOCAL_AI_FEATURE_KEY,
  type LocalAiPolicyDecision,
} from "./model/policy"
export {
  type AiWorkLease,
  type ModelMaintenanceLease,
  makeAiRequestId,
  useAiWorkLeaseStore,
  withAiWorkLease,
} from "./store"
