export {
  type CompatibilityState,
  evaluateLocalAiPolicy,
  type LocalAiPolicyDecision,
} from "./model/policy"
export {
  type AiWorkLease,
  type ModelMaintenanceLease,
  makeAiRequestId,
  useAiWorkLeaseStore,
  withAiWorkLease,
} from "./store"
