import type { OrganizerItemRef, OrganizerLabel } from "@/organizer/data/records"
import { useOrganizerMutation, useOrganizerQuery } from "@/organizer/data/runtime"

const NO_LABELS: OrganizerLabel[] = []

export const useAllLabels = () =>
  useOrganizerQuery("labels:all", (store) => store.labels.list(), NO_LABELS)

export const useItemLabels = (item: OrganizerItemRef) =>
  useOrganizerQuery(
    `labels:item:${item.kind}:${item.id}`,
    (store) => store.labels.forItem(item),
    NO_LABELS,
  )

const NO_LABELLED: ReadonlyMap<string, OrganizerLabel[]> = new Map()

/** Of each note that has any, read at once: a list of hundreds would ask as often. */
export const useLabelsOfNotes = (options: { inSight: boolean }) =>
  useOrganizerQuery("labels:notes", (store) => store.labels.ofAll("note"), NO_LABELLED, options)

interface LabelToggle {
  target: OrganizerItemRef
  labelId: string
  assigned: boolean
}

export function useLabelMutations(onError: () => void) {
  return {
    toggle: useOrganizerMutation(
      (store, { target, labelId, assigned }: LabelToggle) =>
        assigned ? store.labels.unassign(target, labelId) : store.labels.assign(target, labelId),
      { onError },
    ),
    createAndAssign: useOrganizerMutation(
      (store, { target, name }: { target: OrganizerItemRef; name: string }) =>
        store.transaction(async (tx) => {
          const label = await store.labels.create(name, tx)
          await store.labels.assign(target, label.id, tx)
          return label
        }),
      { onError, once: true },
    ),
  }
}
