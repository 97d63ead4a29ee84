import { Check, Plus } from "lucide-react"
import { useState } from "react"
import { toast } from "sonner"
import { useUnsaved } from "@/core/navigation"
import { Button, cn, Input, Popover, PopoverContent, PopoverTrigger } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { OrganizerItemRef } from "@/organizer/data/records"
import { LocalLabelBadge } from "./LocalLabelBadge"
import { useAllLabels, useItemLabels, useLabelMutations } from "./useLabels"

const NAME_LENGTH = 64

interface LocalLabelPickerProps {
  target: OrganizerItemRef
  placeholder: string
}

/** Chooses an item's labels. Each choice is saved at once. */
export function LocalLabelPicker({ target, placeholder }: LocalLabelPickerProps) {
  const { data: own } = useItemLabels(target)
  return (
    <Popover>
      <PopoverTrigger
        data-testid="local-label-picker-trigger"
        aria-label={own.length > 0 ? own.map(({ name }) => name).join(", ") : undefined}
        className="flex min-h-11 w-full items-center gap-2 rounded-md border border-input px-3 py-2 text-left text-sm"
      >
        <span className="flex min-w-0 flex-1 flex-wrap gap-1.5">
          {own.length === 0 && <span className="text-muted-foreground">{placeholder}</span>}
          {own.map((label) => (
            <LocalLabelBadge key={label.id} label={label} />
          ))}
        </span>
        <Plus aria-hidden className="size-4 shrink-0 text-muted-foreground" />
      </PopoverTrigger>
      <PopoverContent align="start" className="grid gap-2 p-2">
        <LabelChoices target={target} ownIds={own.map(({ id }) => id)} />
      </PopoverContent>
    </Popover>
  )
}

function LabelChoices({ target, ownIds }: { target: OrganizerItemRef; ownIds: string[] }) {
  const { t } = useTranslation()
  const { data: labels, known } = useAllLabels()
  const { toggle, createAndAssign } = useLabelMutations(() =>
    toast.error(t("organizer.labels_save_error")),
  )
  const [search, setSearch] = useState("")
  const name = search.trim()
  const query = name.toLowerCase()
  const found = labels.filter((label) => label.name.toLowerCase().includes(query))
  const isNew = known && query !== "" && !labels.some((label) => label.name.toLowerCase() === query)
  useUnsaved(isNew)

  const create = () =>
    createAndAssign.mutateAsync({ target, name }).then(
      () => setSearch(""),
      () => undefined,
    )

  return (
    <>
      <Input
        data-testid="local-label-picker-search"
        aria-label={t("tags.search")}
        placeholder={t("tags.search")}
        maxLength={NAME_LENGTH}
        value={search}
        onChange={(event) => setSearch(event.target.value)}
      />
      {found.length > 0 && (
        <ul className="max-h-80 overflow-y-auto overscroll-contain">
          {found.map((label) => {
            const assigned = ownIds.includes(label.id)
            return (
              <li key={label.id}>
                <button
                  type="button"
                  aria-pressed={assigned}
                  data-testid={`local-label-option-${label.id}`}
                  onClick={() => toggle.mutate({ target, labelId: label.id, assigned })}
                  className={cn(
                    "flex min-h-11 w-full items-center justify-between gap-2 rounded-md px-2 hover:bg-muted",
                    assigned && "bg-muted",
                  )}
                >
                  <LocalLabelBadge label={label} />
                  {assigned && <Check aria-hidden className="size-4 shrink-0" />}
                </button>
              </li>
            )
          })}
        </ul>
      )}
      {isNew && (
        <Button
          variant="ghost"
          data-testid="local-label-picker-create"
          disabled={createAndAssign.isPending}
          onClick={create}
          className="h-auto justify-start px-2 text-left whitespace-normal wrap-anywhere"
        >
          <Plus aria-hidden />
          {t("tags.create_named", { query: name })}
        </Button>
      )}
    </>
  )
}
