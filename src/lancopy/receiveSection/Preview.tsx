/*
 * Shows what was received and lets the user choose what to take over and how before anything is
 * prepared. Selection and mode live in the controller's view, not here: a switch or radio button
 * calls the controller, and the new view comes back through the props. Each domain gets a card
 * whose summary words the same room lists differently for adding and replacing. Preparing needs at
 * least one selected domain; cancelling is possible at any time.
 */
import { LayoutGrid } from "lucide-react"
import { useId } from "react"
import { Button, Card, Switch } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import { Step, StepButtons, StepTitle, useDomainNames } from "@/lancopy/display"
import type { LanDomainPreview, MergeMode, RoomName } from "@/lancopy/merge"
import { lostLabelList, roomList } from "./model/shownNames"
import { ReceiverErrorText } from "./ReceiverErrorText"
import type { ReceiverController } from "./receiverController"
import type { ViewOf } from "./receiverView"
import { PhoneWarnings } from "./SessionSteps"

interface PreviewProps {
  view: ViewOf<"received">
  controller: Pick<ReceiverController, "select" | "setMode" | "prepare" | "cancel">
}

/** What a received copy would change here, before anything does. */
export function Preview({ view, controller }: PreviewProps) {
  const { t } = useTranslation()
  const { preview, selected, mode } = view
  // Photos count only for domains that are switched on. With 4 room files in a domain that isn't
  // selected, the result is false and the note about consequences stays hidden; switching the
  // domain on brings it up.
  const bringsPhotos = preview.domains.some(
    ({ domain, counts }) => selected.includes(domain) && counts.room_files > 0,
  )
  // The storage note needs persistent to be exactly false, so an unknown value doesn't raise it.
  // Cards show unselected domains too, otherwise a domain once switched off couldn't be switched
  // on again.
  return (
    <Step>
      <StepTitle>{t("settings.lan_receive.preview.title")}</StepTitle>
      <p>
        {t(
          mode === "add"
            ? "settings.lan_receive.preview.intro_add"
            : "settings.lan_receive.preview.intro",
        )}
      </p>
      <PhoneWarnings count={preview.warnings.length} />
      {view.persistent === false && <p>{t("settings.lan_receive.preview.not_persistent")}</p>}
      {preview.domains.map((domain) => (
        <DomainCard
          key={domain.domain}
          preview={domain}
          mode={mode}
          isSelected={selected.includes(domain.domain)}
          onSelect={(isOn) => controller.select(domain.domain, isOn)}
        />
      ))}
      <ModeChoice mode={mode} onChange={controller.setMode} />
      {bringsPhotos && (
        <div data-testid="lan-receive-consequences" className="text-muted-foreground">
          <p className="font-medium text-foreground">
            {t("settings.lan_receive.consequences.title")}
          </p>
          <ul className="mt-1 list-disc pl-5">
            <li>{t("settings.lan_receive.consequences.power_loss")}</li>
          </ul>
        </div>
      )}
      <ReceiverErrorText error={view.error} />
      <StepButtons>
        <Button disabled={selected.length === 0} onClick={controller.prepare}>
          {t("settings.lan_receive.preview.prepare")}
        </Button>
        <Button variant="outline" onClick={controller.cancel}>
          {t("settings.lan_sync.cancel")}
        </Button>
      </StepButtons>
    </Step>
  )
}

interface DomainCardProps {
  preview: LanDomainPreview
  mode: MergeMode
  /**
   * Comes from the view's selection; the card keeps no state of its own, so the switch moves when
   * the controller has accepted the change.
   */
  isSelected: boolean
  onSelect: (isOn: boolean) => void
}

function DomainCard({ preview, mode, isSelected, onSelect }: DomainCardProps) {
  const { t } = useTranslation()
  // The hook returns a function that turns a list of domains into text; a list of one gives the
  // single name, used for both the heading and the switch's label.
  const domain = useDomainNames()([preview.domain])
  return (
    <Card className="space-y-2 p-4">
      <div className="flex items-center gap-3">
        <LayoutGrid aria-hidden className="size-5 text-leaf" />
        <span className="flex-1 font-semibold">{domain}</span>
        <Switch
          aria-label={t("settings.lan_receive.preview.receive", { domain })}
          checked={isSelected}
          onCheckedChange={onSelect}
        />
      </div>
      <AreasSummary preview={preview} mode={mode} />
    </Card>
  )
}

/**
 * Sums up one domain from its counts and room lists. Replaced, added and only-here rooms are
 * listed just when a comparison took place; otherwise one sentence says so. Missing backgrounds,
 * lost labels and dropped scene parts are reported in either case, as they don't depend on the
 * comparison.
 */
function AreasSummary({ preview, mode }: { preview: LanDomainPreview; mode: MergeMode }) {
  const { t } = useTranslation()
  const { counts, droppedScene, lostLabels } = preview
  // Changes the wording alone. The lists are the same in both modes, but what happens to a
  // replaced room or to one found only here depends on the mode, so those two sentences have a
  // variant each.
  const isAdding = mode === "add"
  // Given to roomList, which calls it with the number of rooms beyond the twelve it names: 15
  // rooms give 12 names and a call with 3.
  const andMore = (more: number) => t("settings.lan_receive.preview.and_more", { more })
  // Yields false for an empty list, which React renders as nothing, so no sentence appears with a
  // gap where the names belong. Names are cleaned and shortened in roomList.
  const rooms = (key: TextKey, list: readonly RoomName[]) =>
    list.length > 0 && <p>{t(key, { names: roomList(list, andMore) })}</p>
  // The counts line always appears, even with zeros. The scene line needs a sum above zero and
  // then gives both figures: 0 labels and 3 connections still show the line, including the 0.
  return (
    <div className="space-y-1.5 break-words">
      <p>
        {t("settings.lan_receive.preview.areas_counts", {
          rooms: counts.rooms,
          devices: counts.room_devices,
          backgrounds: counts.room_files,
        })}
      </p>
      {counts.room_object_labels + counts.room_connections > 0 && (
        <p>
          {t("settings.lan_receive.preview.scene_counts", {
            labels: counts.room_object_labels,
            connections: counts.room_connections,
          })}
        </p>
      )}
      {preview.compared ? (
        <>
          {rooms(
            isAdding
              ? "settings.lan_receive.preview.replaced_add"
              : "settings.lan_receive.preview.replaced",
            preview.replaced,
          )}
          {rooms("settings.lan_receive.preview.added", preview.added)}
          {rooms(
            isAdding
              ? "settings.lan_receive.preview.only_here_add"
              : "settings.lan_receive.preview.only_here",
            preview.onlyOnDesktop,
          )}
        </>
      ) : (
        <p>{t("settings.lan_receive.preview.not_compared")}</p>
      )}
      {rooms("settings.lan_receive.preview.missing_backgrounds", preview.missingBackgrounds)}
      {lostLabels.length > 0 && (
        <p>{t("settings.lan_receive.preview.labels_lost", { names: lostLabelList(lostLabels) })}</p>
      )}
      {droppedScene.labels + droppedScene.connections > 0 && (
        <p>{t("settings.lan_receive.preview.scene_dropped", { ...droppedScene })}</p>
      )}
    </div>
  )
}

/**
 * The order here is the order on screen. It doesn't set a preselection; that comes from the view's
 * mode.
 */
const MODES: { mode: MergeMode; title: TextKey; hint: TextKey }[] = [
  {
    mode: "add",
    title: "settings.lan_receive.preview.mode.add",
    hint: "settings.lan_receive.preview.mode.add_hint",
  },
  {
    mode: "replace",
    title: "settings.lan_receive.preview.mode.replace",
    hint: "settings.lan_receive.preview.mode.replace_hint",
  },
]

/**
 * A controlled radio group: the checked option follows the mode prop, so a click shows only once
 * onChange has led to a new mode.
 */
function ModeChoice({ mode, onChange }: { mode: MergeMode; onChange: (mode: MergeMode) => void }) {
  const { t } = useTranslation()
  // One generated id serves twice: as the shared name that makes the browser treat the inputs as
  // one group, and as the prefix of the hint ids that aria-describedby points to. A fixed string
  // would clash if the group were on the page twice.
  const name = useId()
  return (
    <fieldset data-testid="lan-receive-mode" className="space-y-2">
      <legend className="font-medium">{t("settings.lan_receive.preview.mode.legend")}</legend>
      {MODES.map((option) => (
        <label
          key={option.mode}
          className="flex cursor-pointer gap-3 rounded-lg border p-3 has-checked:border-leaf has-checked:bg-accent/50"
        >
          <input
            type="radio"
            name={name}
            checked={mode === option.mode}
            onChange={() => onChange(option.mode)}
            aria-describedby={`${name}-${option.mode}`}
            className="mt-0.5 size-4 shrink-0 accent-primary"
          />
          <span>
            <span className="font-medium">{t(option.title)}</span>
            <span id={`${name}-${option.mode}`} className="mt-0.5 block text-muted-foreground">
              {t(option.hint)}
            </span>
          </span>
        </label>
      ))}
    </fieldset>
  )
}
