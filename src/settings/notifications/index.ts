export { NotificationsSection } from "./NotificationsSection"
