export {
  getTagCategory,
  isTagCategory,
  type TagCategory,
  type TagCategoryId,
  type TagGroups,
} from "./model/categories"
export {
  type EntityTags,
  isClockTime,
  parseAutomationConfig,
  parseDeviceConfig,
  parseNotifConfig,
  type TagAutomationConfig,
  type TagCreatePayload,
  type TagDeviceConfig,
  type TagEntityType,
  type TagLinkRequest,
  type TagMember,
  type TagNotifConfig,
  type TagRecord,
  type TagUpdatePayload,
} from "./model/records"
export { normalizeTagName, tagSlug } from "./model/tagName"
export {
  groupTagsByCategory,
  useAttachTagMutation,
  useConnectableMasters,
  useCreateTagMutation,
  useDeleteTagMutation,
  useDetachTagMutation,
  useEntityTags,
  useMasterOf,
  useTagMembers,
  useTags,
  useUpdateTagMutation,
  visibleTagCategories,
} from "./queries"
export { TagBadge } from "./TagBadge"
export { TagMasterMembersList } from "./TagMasterMembersList"
export { createTag } from "./tagApi"
