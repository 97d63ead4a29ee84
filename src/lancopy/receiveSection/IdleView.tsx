/*
 * Shows the resting state of the receiver: news from the last restart, what currently holds things
 * up, the network to use, the start button and the offer to undo or redo the last copy. What it
 * shows comes from the idle view, apart from the network picked here, which is local state until
 * start hands it to the controller. One shared flag holds back both start and undo, so neither can
 * be clicked while the other's preconditions are unsettled.
 */
import { History, QrCode } from "lucide-react"
import { useId, useState } from "react"
import {
  Button,
  Label,
  OptionRow,
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import { useDomainNames, Waiting } from "@/lancopy/display"
import { ConnectionHelp } from "./ConnectionHelp"
import { blockedTextKey } from "./model/errorTexts"
import { restartNews } from "./model/restartNews"
import { ReceiverErrorText } from "./ReceiverErrorText"
import type { ReceiverController } from "./receiverController"
import type { ViewOf } from "./receiverView"

interface IdleViewProps {
  view: ViewOf<"idle">
  controller: Pick<ReceiverController, "start" | "undo">
}

export function IdleView({ view, controller }: IdleViewProps) {
  const { t } = useTranslation()
  const namesOf = useDomainNames()
  const { status, cleaning, cleanupFailed, confirming } = view
  const { candidates, defaultAddress } = status.networks
  // Stays undefined until the user picks a network, so the preselected address can still follow a
  // changed status.
  const [chosen, setChosen] = useState<string>()
  const address = chosen ?? defaultAddress ?? candidates[0]?.address
  const news = restartNews(status, view.pending)
  // A failed cleanup holds the buttons just like a running one. Missing networks are left out on
  // purpose of this flag: they disable start alone, as undoing takes no address.
  const isHeld = status.blocked !== null || cleaning || cleanupFailed || confirming
  // The network choice appears from two candidates on; a single one is used without asking.
  // ConnectionHelp gets no endpoint here because no server is open in this state.
  return (
    <>
      <div className="space-y-4 p-4 text-sm">
        {news && (
          <p role="status" className="rounded-lg bg-accent px-3 py-2 text-accent-foreground">
            {t(news.textKey, { domains: namesOf(news.domains) })}
          </p>
        )}
        {cleaning && <Waiting text={t("settings.lan_receive.cleaning")} />}
        {cleanupFailed && (
          <p role="alert" className="text-destructive">
            {t("settings.lan_receive.cleanup_failed")}
          </p>
        )}
        {status.blocked !== null && <p>{t(blockedTextKey(status.blocked))}</p>}
        {candidates.length === 0 && <p>{t("settings.lan_receive.no_network")}</p>}
        {candidates.length > 1 && (
          <NetworkChoice networks={candidates} value={address} onChange={setChosen} />
        )}
        <Button
          disabled={isHeld || candidates.length === 0}
          onClick={() => controller.start(address)}
        >
          <QrCode aria-hidden />
          {t("settings.lan_receive.start")}
        </Button>
        <ReceiverErrorText error={view.error} />
        {confirming && <Waiting text={t("settings.lan_receive.undo.confirming")} />}
      </div>
      <UndoRow view={view} disabled={isHeld} onUndo={controller.undo} />
      <div className="p-4">
        <ConnectionHelp />
      </div>
    </>
  )
}

interface NetworkChoiceProps {
  networks: { name: string; address: string }[]
  value?: string
  onChange: (address: string) => void
}

/**
 * The address is both the key and the selected value, so it must be unique in the list; two
 * networks may share a name, which is why the address is shown beside it.
 */
function NetworkChoice({ networks, value, onChange }: NetworkChoiceProps) {
  const { t } = useTranslation()
  const id = useId()
  return (
    <div className="flex max-w-sm flex-col gap-1.5">
      <Label htmlFor={id}>{t("settings.lan_receive.network_label")}</Label>
      <Select value={value} onValueChange={onChange}>
        <SelectTrigger id={id} data-testid="lan-receive-network">
          <SelectValue />
        </SelectTrigger>
        <SelectContent>
          {networks.map(({ name, address }) => (
            <SelectItem key={address} value={address}>
              {`${name} (${address})`}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
    </div>
  )
}

/**
 * The const assertion keeps the literal types that date format options demand; plain strings would
 * be refused.
 */
const WHEN = { dateStyle: "medium", timeStyle: "short" } as const

interface UndoRowProps {
  view: ViewOf<"idle">
  disabled: boolean
  onUndo: () => void
}

/**
 * Offers to reverse the last applied change. Nothing shows without such a change, and the button
 * needs at least one domain in undoHere. The note about another account is independent of it, so
 * either, both or neither can appear.
 */
function UndoRow({ view: { status, undoHere, foreignAreas }, disabled, onUndo }: UndoRowProps) {
  const { t } = useTranslation()
  const namesOf = useDomainNames()
  const { lastApplied } = status
  if (!lastApplied) return null
  // The button reverses whatever came last: after an undo it offers a redo, after any other kind
  // an undo.
  const isRedo = lastApplied.kind === "undo"
  // Names the button that will be offered after this one was used, for the sentence about later
  // changes. If the row now says redo, the way back is undo, and the other way round.
  const reverse = isRedo
    ? "settings.lan_receive.undo.button"
    : "settings.lan_receive.undo.button_redo"
  return (
    <>
      {undoHere.length > 0 && (
        <OptionRow
          icon={<History />}
          title={t(
            isRedo ? "settings.lan_receive.undo.title_redo" : "settings.lan_receive.undo.title",
          )}
          description={`${t("settings.lan_receive.undo.description", {
            domains: namesOf(undoHere),
            when: writtenDate(lastApplied.appliedAt, WHEN) || "—",
          })} ${t("settings.lan_receive.undo.later_changes", { back: t(reverse) })}`}
        >
          <Button variant="outline" disabled={disabled} onClick={onUndo}>
            {t(
              isRedo ? "settings.lan_receive.undo.button_redo" : "settings.lan_receive.undo.button",
            )}
          </Button>
        </OptionRow>
      )}
      {foreignAreas && (
        <p className="p-4 text-sm text-muted-foreground">
          {t("settings.lan_receive.undo.other_account")}
        </p>
      )}
    </>
  )
}
