export { setLocalAiAuthorization } from "./authorization"
