export { clearLocalAiAuthorization, setLocalAiAuthorization } from "./authorization"
