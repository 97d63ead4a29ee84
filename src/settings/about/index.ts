export { AboutSection } from "./AboutSection"
export { TeamSection } from "./TeamSection"
