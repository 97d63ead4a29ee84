export { BillingSection } from "./BillingSection"
