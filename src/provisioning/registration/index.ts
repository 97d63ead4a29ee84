export { assignDashboard } from "./assignDashboard"
export {
  type FlowStatus,
  type MicroStage,
  type MicroStages,
  PENDING_STAGES,
  STAGES,
  type StageId,
} from "./model/stages"
export { runRegistration } from "./runRegistration"
export { checkBackendReachable, fetchBootstrapCa, getProvisionStatus } from "./service"
export { wait } from "./wait"
