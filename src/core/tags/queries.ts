import { queryOptions, useQuery, useQueryClient } from "@tanstack/react-query"
import { features } from "@/core/config"
import { useSendOnce } from "@/core/reads"
import { groupTags, type TagGroups, visibleTagCategoriesFor } from "./model/categories"
import type { TagEntityType, TagRecord, TagUpdatePayload } from "./model/records"
import {
  createTag,
  deleteTag,
  getConnectableMasters,
  getEntityTags,
  getMasterOf,
  getTagMembers,
  linkTag,
  listTags,
  unlinkTag,
  updateTag,
} from "./tagApi"

const tagQueries = {
  all: () => queryOptions({ queryKey: ["tags"], queryFn: listTags, staleTime: 0 }),
  ofEntity: (type: TagEntityType, id: string) =>
    queryOptions({
      queryKey: ["tags", "by-entity", type, id],
      queryFn: () => getEntityTags(type, id),
      staleTime: 0,
      enabled: id !== "",
    }),
  connectable: (type: TagEntityType, id: string) =>
    queryOptions({
      queryKey: ["tags", "connectable", type, id],
      queryFn: () => getConnectableMasters(type, id),
      staleTime: 0,
      enabled: id !== "",
    }),
  members: (tagId: string) =>
    queryOptions({
      queryKey: ["tags", "members", tagId],
      queryFn: () => getTagMembers(tagId),
      staleTime: 0,
      enabled: tagId !== "",
    }),
  masterOf: (id: string) =>
    queryOptions({
      queryKey: ["tags", "master-of", id],
      queryFn: () => getMasterOf(id),
      staleTime: 0,
      enabled: id !== "",
    }),
}

type MaybeId = string | null | undefined

export const useTags = () => useQuery(tagQueries.all())
export const useEntityTags = (type: TagEntityType, id: MaybeId) =>
  useQuery(tagQueries.ofEntity(type, id ?? ""))
export const useConnectableMasters = (type: TagEntityType, id: MaybeId) =>
  useQuery(tagQueries.connectable(type, id ?? ""))
export const useTagMembers = (tagId: MaybeId) => useQuery(tagQueries.members(tagId ?? ""))
export const useMasterOf = (id: MaybeId) => useQuery(tagQueries.masterOf(id ?? ""))

/** Also after a failure: a lost answer doesn't tell whether the service acted. */
function useRefreshAllTags() {
  const cache = useQueryClient()
  return () => void cache.invalidateQueries({ queryKey: ["tags"] })
}

export function useCreateTagMutation() {
  // A repeated creation would report the tag it has itself created as a name already taken.
  return useSendOnce({ mutationFn: createTag, onSettled: useRefreshAllTags() })
}

export function useUpdateTagMutation() {
  const cache = useQueryClient()
  const refresh = useRefreshAllTags()
  return useSendOnce({
    mutationFn: ({ tagId, payload }: { tagId: string; payload: TagUpdatePayload }) =>
      updateTag(tagId, payload),
    onSuccess: (saved) => {
      // Whoever opens it again before the list has been read must not find, and save, the old one.
      cache.setQueryData(tagQueries.all().queryKey, (tags) =>
        tags?.map((tag) => (tag.tag_id === saved.tag_id ? saved : tag)),
      )
    },
    onSettled: refresh,
  })
}

export function useDeleteTagMutation() {
  return useSendOnce({ mutationFn: deleteTag, onSettled: useRefreshAllTags() })
}

function useRefreshEntityTags(type: TagEntityType, id: string) {
  const cache = useQueryClient()
  return () => {
    void cache.invalidateQueries({ queryKey: tagQueries.ofEntity(type, id).queryKey })
    void cache.invalidateQueries({ queryKey: tagQueries.connectable(type, id).queryKey })
  }
}

export function useAttachTagMutation(type: TagEntityType, id: string) {
  return useSendOnce({ mutationFn: linkTag, onSettled: useRefreshEntityTags(type, id) })
}

export function useDetachTagMutation(type: TagEntityType, id: string) {
  return useSendOnce({ mutationFn: unlinkTag, onSettled: useRefreshEntityTags(type, id) })
}

export function visibleTagCategories(flags = features) {
  return visibleTagCategoriesFor(flags)
}

export function groupTagsByCategory(tags: readonly TagRecord[]): TagGroups {
  return groupTags(tags, visibleTagCategories())
}
