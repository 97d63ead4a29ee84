import { useMemo } from "react"
import { useTranslation } from "@/i18n"

/** Names for `PageDots`, kept between drawings: there may be hundreds. `trailing` names one more. */
export function usePageNames(count: number, trailing?: string): string[] {
  const { t, i18n } = useTranslation()
  // biome-ignore lint/correctness/useExhaustiveDependencies: `t` stays the same when the language changes
  return useMemo(() => {
    const names = Array.from({ length: count }, (_, index) =>
      t("overview.v2.page_dot", { n: index + 1, total: count }),
    )
    return trailing ? [...names, trailing] : names
  }, [count, trailing, t, i18n.language])
}
