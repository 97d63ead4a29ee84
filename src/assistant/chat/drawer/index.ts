export { AiAvatarButton, TOPBAR_AVATAR_SIZE } from "./AiAvatarButton"
export { AiChatDrawer } from "./AiChatDrawer"
