export { DeleteAccountCard } from "./DeleteAccountCard"
