export { MyAppsSidebarSection } from "./MyAppsSidebarSection"
