import { Bell } from "lucide-react"
import { useId } from "react"
import { Badge, Button, Popover, PopoverContent, PopoverTrigger } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { NotificationList } from "./NotificationList"
import { useNotifications } from "./useNotifications"

export function NotificationBell() {
  const { t } = useTranslation()
  const { items, unread, isLoading, retry, markRead } = useNotifications()
  const unreadId = useId()
  const title = t("notifications.title", "Notificaciones")

  return (
    <Popover>
      <span className="relative">
        <PopoverTrigger asChild>
          <Button
            variant="ghost"
            size="icon"
            className="rounded-full"
            data-testid="notification-bell"
            aria-label={title}
            aria-describedby={unread > 0 ? unreadId : undefined}
          >
            <Bell aria-hidden className="size-5" />
          </Button>
        </PopoverTrigger>
        {unread > 0 && (
          <Badge
            id={unreadId}
            aria-hidden
            variant="destructive"
            className="tabular pointer-events-none absolute top-0.5 right-0 h-4 min-w-4 justify-center px-1 text-[0.625rem]"
            data-testid="notification-unread-badge"
          >
            {unread > 99 ? "99+" : unread}
          </Badge>
        )}
      </span>
      <PopoverContent
        aria-label={title}
        side="top"
        align="start"
        className="w-80 overflow-hidden p-0"
      >
        <h2 className="border-b px-4 py-3 text-sm font-semibold">{title}</h2>
        <NotificationList
          items={items}
          isLoading={isLoading}
          onRetry={retry}
          onMarkRead={markRead}
        />
      </PopoverContent>
    </Popover>
  )
}
