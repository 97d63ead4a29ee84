export { ageOf, askForPresent, hearAnswerDate, serviceNow } from "./serviceClock"
export { useServiceClock } from "./useServiceClock"
