import { useId } from "react"
import { useTags } from "@/core/tags"
import { cn, Notice, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { FieldFrame } from "./FieldFrame"
import type { FieldProps } from "./FieldRow"

/** Chooses people by their tags; members of the value that it doesn't know stay as they are. */
export function TagSelector({ value, onChange, ...field }: FieldProps) {
  const { t } = useTranslation()
  const labelId = useId()
  const tags = useTags()
  const offered = tags.data?.filter(({ kind }) => kind === "user") ?? []
  const selector =
    typeof value === "object" && value !== null ? (value as { any_of?: unknown }) : {}
  const chosen: unknown[] = Array.isArray(selector.any_of) ? selector.any_of : []
  const toggle = (slug: string) => {
    const any_of = chosen.includes(slug)
      ? chosen.filter((other) => other !== slug)
      : [...chosen, slug]
    onChange({ ...selector, any_of })
  }

  return (
    <FieldFrame {...field} labelId={labelId}>
      <p className="text-sm text-muted-foreground">{t("logic.tag_selector_description")}</p>
      {tags.isPending && <Spinner label={t("tags.loading")} />}
      {tags.isError && (
        <Notice role="alert" action={{ label: t("common.try_again"), run: () => tags.refetch() }}>
          {t("tags.error")}
        </Notice>
      )}
      {tags.isSuccess && offered.length === 0 && (
        <p className="text-sm">{t("logic.no_tags", "No hay etiquetas creadas todavía.")}</p>
      )}
      <fieldset
        data-testid="logic-tag-selector"
        aria-labelledby={labelId}
        className="flex flex-wrap gap-2"
      >
        {offered.map(({ slug, display_name }) => (
          <button
            key={slug}
            type="button"
            data-testid={`logic-tag-${slug}`}
            aria-pressed={chosen.includes(slug)}
            onClick={() => toggle(slug)}
            className={cn(
              "min-h-11 max-w-full truncate rounded-full border px-4 text-sm",
              chosen.includes(slug) && "border-primary bg-accent text-accent-foreground",
            )}
          >
            {display_name}
          </button>
        ))}
      </fieldset>
    </FieldFrame>
  )
}
