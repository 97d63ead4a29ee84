export { getTabBackgroundOverride, TabBackground } from "./TabBackground"
