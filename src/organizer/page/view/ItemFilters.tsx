import { ListFilter } from "lucide-react"
import type { ReactNode } from "react"
import {
  Button,
  Label,
  Popover,
  PopoverContent,
  PopoverTrigger,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useLocalRoomNames } from "@/places/runtime"

export const TASK_STATUSES = ["all", "pending", "completed"] as const
export type TaskStatus = (typeof TASK_STATUSES)[number]

interface TaskFiltersProps {
  room: string
  onRoom: (roomId: string) => void
  status: TaskStatus
  onStatus: (status: TaskStatus) => void
}

export function TaskFilters({ room, onRoom, status, onStatus }: TaskFiltersProps) {
  const { t } = useTranslation()
  const texts: Record<TaskStatus, string> = {
    all: t("organizer.status_all"),
    pending: t("organizer.pending"),
    completed: t("organizer.completed"),
  }
  return (
    <FiltersChip
      testId="organizer-filters-chip"
      chosen={status === "all" ? undefined : texts[status]}
    >
      <RoomSelect testId="filter-room" value={room} onChange={onRoom} />
      <FilterSelect
        id="filter-status-select"
        testId="filter-status"
        label={t("organizer.filter_status")}
        value={status}
        onChange={onStatus}
        options={TASK_STATUSES.map((value) => ({ value, text: texts[value] }))}
      />
    </FiltersChip>
  )
}

export function EventFilters({ room, onRoom }: Pick<TaskFiltersProps, "room" | "onRoom">) {
  return (
    <FiltersChip testId="organizer-event-filters-chip">
      <RoomSelect testId="filter-event-room" value={room} onChange={onRoom} />
    </FiltersChip>
  )
}

interface FiltersChipProps {
  testId: string
  /** What the list is narrowed to. */
  chosen?: string
  children: ReactNode
}

function FiltersChip({ testId, chosen, children }: FiltersChipProps) {
  const { t } = useTranslation()
  const title = t("organizer.filters_chip")
  const label = chosen ? `${title}: ${chosen}` : title
  return (
    <Popover>
      <PopoverTrigger asChild>
        <Button
          variant={chosen ? "secondary" : "outline"}
          size={chosen ? "default" : "icon"}
          data-testid={testId}
          aria-label={label}
          title={label}
        >
          <ListFilter aria-hidden />
          {chosen}
        </Button>
      </PopoverTrigger>
      <PopoverContent align="start" aria-label={title} className="grid gap-4">
        {children}
      </PopoverContent>
    </Popover>
  )
}

interface RoomSelectProps {
  testId: string
  value: string
  onChange: (roomId: string) => void
}

/** Remembers the area; it doesn't narrow the lists yet, and their help says so. */
function RoomSelect({ testId, value, onChange }: RoomSelectProps) {
  const { t } = useTranslation()
  const { rooms } = useLocalRoomNames()
  return (
    <FilterSelect
      id="filter-room-select"
      testId={testId}
      label={t("organizer.filter_room")}
      placeholder={t("organizer.room_select")}
      value={value}
      onChange={onChange}
      options={[
        { value: "all", text: t("organizer.room_all") },
        ...rooms.map(({ room_id, name }) => ({ value: room_id, text: name })),
      ]}
    />
  )
}

interface FilterSelectProps<Value extends string> {
  id: string
  testId: string
  label: string
  placeholder?: string
  value: Value
  onChange: (value: Value) => void
  options: readonly { value: Value; text: string }[]
}

function FilterSelect<Value extends string>(props: FilterSelectProps<Value>) {
  const { id, testId, label, placeholder, value, onChange, options } = props
  return (
    <div className="grid gap-1.5">
      <Label htmlFor={id}>{label}</Label>
      <Select value={value} onValueChange={(next) => onChange(next as Value)}>
        <SelectTrigger id={id} data-testid={testId}>
          <SelectValue placeholder={placeholder} />
        </SelectTrigger>
        <SelectContent>
          {options.map(({ value: option, text }) => (
            <SelectItem key={option} value={option}>
              {text}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
    </div>
  )
}
