export { createTurnOrchestrator } from "./orchestrator"
