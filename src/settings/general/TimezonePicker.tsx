import { Check, Search } from "lucide-react"
import { useState } from "react"
import {
  cn,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogHeader,
  DialogTitle,
  Input,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import {
  formatTimezoneName,
  searchTimezones,
  suggestedTimezones,
  timezoneOffsetLabel,
} from "./model/timezoneSearch"

interface TimezonePickerProps {
  current: string | undefined
  disabled: boolean
  onClose(): void
  onChoose(zone: string): void
}

export function TimezonePicker({ current, disabled, onClose, onChoose }: TimezonePickerProps) {
  const { t } = useTranslation()
  const [query, setQuery] = useState("")
  const [openedAt] = useState(() => new Date())
  const isSearching = query.trim() !== ""
  const zones = isSearching ? searchTimezones(query) : suggestedTimezones(current)
  const searchLabel = t("settings.timezone_search_placeholder", "Search city or time zone")

  return (
    <Dialog open onOpenChange={onClose}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>{t("settings.timezone_label", "Time zone")}</DialogTitle>
          <DialogDescription>
            {t("settings.timezone_hint", "Used for quiet hours and local times")}
          </DialogDescription>
        </DialogHeader>
        <div className="relative">
          <Search
            aria-hidden
            className="pointer-events-none absolute top-1/2 left-3 size-4 -translate-y-1/2 text-muted-foreground"
          />
          <Input
            autoFocus
            className="pl-9"
            placeholder={searchLabel}
            aria-label={searchLabel}
            value={query}
            onChange={(event) => setQuery(event.target.value)}
          />
        </div>
        {!isSearching && (
          <p className="text-label text-muted-foreground">
            {t("settings.timezone_suggested", "Suggested cities")}
          </p>
        )}
        {zones.length === 0 && (
          <p className="py-6 text-center text-sm text-muted-foreground">
            {t("settings.timezone_no_results", "No time zones found")}
          </p>
        )}
        <ul className="-mx-2 max-h-[38dvh] overflow-y-auto">
          {zones.map((zone) => (
            <li key={zone}>
              <button
                type="button"
                aria-pressed={zone === current}
                disabled={disabled}
                onClick={() => onChoose(zone)}
                className={cn(
                  "flex min-h-11 w-full items-center gap-3 rounded-md px-3 text-left text-sm hover:bg-accent",
                  zone === current && "font-medium",
                )}
              >
                <span className="min-w-0 flex-1 truncate">{formatTimezoneName(zone)}</span>
                <span className="tabular text-muted-foreground">
                  {timezoneOffsetLabel(zone, openedAt)}
                </span>
                <Check aria-hidden className={cn("size-4", zone !== current && "invisible")} />
              </button>
            </li>
          ))}
        </ul>
      </DialogContent>
    </Dialog>
  )
}
