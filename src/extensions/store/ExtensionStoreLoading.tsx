import { cn } from "@/core/ui"
import { CARD_COLUMNS } from "@/extensions/cards"
import { useTranslation } from "@/i18n"

const Bar = ({ className }: { className: string }) => (
  <div className={cn("rounded-md bg-muted", className)} />
)

/** Stands for the whole store while its list loads. */
export function ExtensionStoreLoading() {
  const { t } = useTranslation()
  return (
    <div aria-busy="true" className="animate-pulse space-y-8">
      <span role="status" className="sr-only">
        {t("extensions.loading")}
      </span>
      <Bar className="h-[420px] rounded-2xl" />
      <CategorySkeleton />
      <CategorySkeleton />
    </div>
  )
}

function CategorySkeleton() {
  return (
    <div className="space-y-4">
      <div className="flex items-center gap-3">
        <Bar className="size-9" />
        <Bar className="h-5 w-36" />
        <hr className="flex-1" />
        <Bar className="h-5 w-8 rounded-full" />
      </div>
      <div className={CARD_COLUMNS}>
        <CardSkeleton />
        <CardSkeleton />
        <CardSkeleton />
      </div>
    </div>
  )
}

function CardSkeleton() {
  return (
    <div className="space-y-3 overflow-hidden rounded-2xl border bg-card pb-4">
      <Bar className="aspect-video rounded-none" />
      <Bar className="mx-4 h-4 w-3/4" />
      <Bar className="mx-4 h-3 w-1/2" />
      <Bar className="mx-4 h-3" />
    </div>
  )
}
