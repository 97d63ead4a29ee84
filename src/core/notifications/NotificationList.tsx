import { cn, Notice, ScrollArea } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { InboxNotification } from "./model/inbox"

const NOTIFICATION_LEVEL_DOT = {
  info: "bg-metric-humidity",
  warning: "bg-warn",
  critical: "bg-danger",
} as const

interface NotificationListProps {
  items: InboxNotification[]
  isLoading?: boolean
  /** Given when the inbox couldn't be read: what is shown is older, or nothing. */
  onRetry?: () => void
  onMarkRead(id: string): void
}

export function NotificationList(props: NotificationListProps) {
  const { items, isLoading = false, onRetry, onMarkRead } = props
  const { t } = useTranslation()

  if (isLoading) return <Line>{t("common.loading", "Cargando...")}</Line>
  const failure = onRetry && (
    <div className="p-2">
      <Notice role="alert" action={{ label: t("common.try_again"), run: onRetry }}>
        {t("notifications.load_error", "Could not load notifications")}
      </Notice>
    </div>
  )
  if (failure && !items.length) return failure
  if (!items.length) {
    return <Line testId="notification-empty">{t("notifications.empty", "Sin notificaciones")}</Line>
  }
  return (
    <ScrollArea className="*:data-radix-scroll-area-viewport:max-h-80">
      {failure}
      <ul className="divide-y">
        {items.map((item) => (
          <li key={item.id}>
            <button
              type="button"
              data-testid="notification-item"
              className={cn(
                "flex w-full items-start gap-3 px-4 py-3 text-left hover:bg-accent",
                item.read_at !== null && "text-muted-foreground",
              )}
              onClick={() => item.read_at === null && onMarkRead(item.id)}
            >
              <span
                aria-hidden
                className={cn(
                  "mt-1.5 size-2 shrink-0 rounded-full",
                  item.read_at !== null && "opacity-40",
                  NOTIFICATION_LEVEL_DOT[item.level],
                )}
              />
              <span className="min-w-0">
                <span className="block truncate text-sm font-medium">
                  {item.title || t("push.fallback_body")}
                </span>
                <span className="block text-xs text-muted-foreground">{item.body}</span>
              </span>
            </button>
          </li>
        ))}
      </ul>
    </ScrollArea>
  )
}

function Line({ testId, children }: { testId?: string; children: string }) {
  return (
    <p data-testid={testId} className="px-4 py-8 text-center text-sm text-muted-foreground">
      {children}
    </p>
  )
}
