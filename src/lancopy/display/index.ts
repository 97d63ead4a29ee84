export { ProgressBar, percentOf } from "./ProgressBar"
export { SecurityCode } from "./SecurityCode"
export { Step, StepButtons, StepTitle } from "./Step"
export { useDomainNames } from "./useDomainNames"
