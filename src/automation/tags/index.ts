export { SidebarTagsButton } from "./SidebarTagsButton"
export { TagMasterMembersList } from "./TagMasterMembersList"
