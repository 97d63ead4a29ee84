export { LazySenderSection as RedIvavSection } from "./LazySenderSection"
