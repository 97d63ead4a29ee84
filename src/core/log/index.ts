export { errorMessageOr, getApiErrorDetail, reportError } from "./errors"
export { type Logger, logger } from "./logger"
