export { errorMessageOr, getApiErrorDetail, type ReportOptions, reportError } from "./errors"
export { type Logger, logger } from "./logger"
