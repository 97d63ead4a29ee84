export { AiAvatarButton, AiChatDrawer, TOPBAR_AVATAR_SIZE } from "./AiChatDrawer"
