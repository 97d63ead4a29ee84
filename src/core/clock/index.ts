export { ageOf, askForPresent, hearAnswerDate, onServiceClock, serviceNow } from "./serviceClock"
export { useServiceClock } from "./useServiceClock"
