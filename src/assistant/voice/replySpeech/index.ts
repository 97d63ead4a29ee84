export { createReplySpeechQueue, type ReplySpeechQueue } from "./replySpeechQueue"
