export { AutoTasksPanel } from "./AutoTasksPanel"
