/*
 * Lays out settings in cards, with a shared header for the plain and the collapsible kind.
 * SettingsCard passes its action into that header, while CollapsiblePanelCard puts its own show
 * and hide button there and keeps the open state itself. SettingRow arranges the fields within a
 * card, and CardColumns arranges whole cards.
 */
import { ChevronDown } from "lucide-react"
import { type ReactNode, useId, useState } from "react"
import {
  Badge,
  Button,
  Card,
  CardContent,
  CardTitle,
  cn,
  InfoPopover,
  type InfoSection,
} from "@/core/ui"
import { useTranslation } from "@/i18n"

interface SettingsCardProps {
  title: string
  /**
   * The popover shows only if there is at least one section, and takes the card's title when it
   * has none of its own.
   */
  info?: { title?: string; sections: InfoSection[] }
  tag?: string
  /** Stands at the end of the header, such as the switch that the whole card is about. */
  action?: ReactNode
  /**
   * Without them the card is its header alone, with no empty body below.
   */
  children?: ReactNode
}

export function SettingsCard({ title, info, tag, action, children }: SettingsCardProps) {
  return (
    <Card>
      <CardHead title={title} info={info} tag={tag}>
        {action}
      </CardHead>
      {children && <CardContent className="space-y-4">{children}</CardContent>}
    </Card>
  )
}

/** Its control stands at the end of the line, or of a second one where the title needs the room. */
function CardHead({ title, info, tag, children }: SettingsCardProps) {
  // The title block can shrink and wraps its tag below the title. The control's automatic left
  // margin keeps it at the right edge, also when it has moved to a second line.
  return (
    <div className="flex min-h-14 flex-wrap items-center gap-x-2 px-card py-1.5">
      <div className="flex min-w-0 flex-1 basis-32 flex-wrap items-center gap-x-2">
        <div className="flex max-w-full items-center gap-2">
          <CardTitle className="text-base">{title}</CardTitle>
          {info && info.sections.length > 0 && (
            <InfoPopover title={info.title ?? title} sections={info.sections} />
          )}
        </div>
        {tag && <Badge variant="secondary">{tag}</Badge>}
      </div>
      {children && <div className="ml-auto">{children}</div>}
    </div>
  )
}

export interface CollapsiblePanelCardProps {
  title: string
  infoTitle?: string
  /**
   * An empty list, which is the default, leaves the info button out.
   */
  infoSections?: InfoSection[]
  defaultOpen?: boolean
  /**
   * Mounted only while the card is open: closing it loses the state they hold themselves, and a
   * NumericSettingField commits what was typed as it goes.
   */
  children?: ReactNode
}

export function CollapsiblePanelCard(props: CollapsiblePanelCardProps) {
  const { title, infoTitle, infoSections = [], defaultOpen = false, children } = props
  const { t } = useTranslation()
  // `defaultOpen` counts only for the first render; changing it later neither opens nor closes the
  // card.
  const [open, setOpen] = useState(defaultOpen)
  // Ties the button to the body. The button names it only while open, since no element has this id
  // otherwise.
  const bodyId = useId()
  return (
    <Card>
      <CardHead title={title} info={{ title: infoTitle, sections: infoSections }}>
        <Button
          variant="ghost"
          className="-mr-2 px-3 text-muted-foreground"
          aria-expanded={open}
          aria-controls={open ? bodyId : undefined}
          onClick={() => setOpen(!open)}
        >
          {open
            ? t("velkor_fan.general.btn_hide", "Hide")
            : t("velkor_fan.general.btn_show", "Show")}
          <ChevronDown
            aria-hidden="true"
            className={cn("transition-transform duration-200 ease-calm", open && "rotate-180")}
          />
        </Button>
      </CardHead>
      {open && (
        <CardContent id={bodyId} className="space-y-4">
          {children}
        </CardContent>
      )}
    </Card>
  )
}

interface SettingRowProps {
  label: string
  sublabel?: string
  icon?: ReactNode
  info?: ReactNode
  action?: ReactNode
  /**
   * A second child raises the group's basis from 6rem to 8rem, so it moves below the label sooner.
   * Direct div children share the width equally.
   */
  children: ReactNode
}

/** A named line of fields, with its switch at the end. */
export function SettingRow({ label, sublabel, icon, info, action, children }: SettingRowProps) {
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-1.5">
      <div className="flex min-w-0 flex-1 basis-20 items-center gap-2 text-sm font-medium">
        {icon}
        <span className="min-w-0">
          {label}
          {sublabel && (
            <span className="block text-xs font-normal text-muted-foreground">{sublabel}</span>
          )}
        </span>
        {info}
      </div>
      <div className="flex min-w-24 flex-1 basis-24 gap-1.5 has-[>:nth-child(2)]:basis-32 [&>div]:flex-1">
        {children}
      </div>
      {action && <div className="ml-auto">{action}</div>}
    </div>
  )
}

/** Cards whose heights don't change, side by side where there is room. */
export function CardColumns({ children }: { children: ReactNode }) {
  // Columns fill from top to bottom, so the cards read down the first and then the second. Each
  // card carries the gap as its bottom margin, and the negative margin takes back the last one. A
  // card that changed its height could push others into the other column.
  return <div className="-mb-3 *:mb-3 *:break-inside-avoid lg:columns-2 lg:gap-3">{children}</div>
}
