import { useTranslation } from "@/i18n"
import { isLanDomain } from "@/lancopy/desktopLink"

/** What a copy holds, as people read it. */
export function useDomainNames(): (domains: readonly string[]) => string {
  const { t } = useTranslation()
  return (domains) =>
    domains
      .filter(isLanDomain)
      .map((domain) => t(`settings.lan_sync.domain_${domain}`))
      .join(", ")
}
