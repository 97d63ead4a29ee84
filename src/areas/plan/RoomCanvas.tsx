/*
 * Puts together the full editor of one area: toolbar, plan, side panel, status bar and loading
 * cover. `RoomCanvas` picks the area's devices and sets up the React Flow and telemetry providers;
 * `PlanEditorScreen`, inside them, owns the open panel and the locks, and gets editor and actions
 * from `useCanvasLayoutActions`. Toolbar, plan and panels all work through that one set of
 * actions, and changed layouts leave through `onUpdateLayout`. Selecting something or putting it
 * aside also closes the side panel.
 */
import { ReactFlowProvider } from "@xyflow/react"
import {
  type CSSProperties,
  type ReactNode,
  useCallback,
  useEffect,
  useMemo,
  useState,
} from "react"
import {
  currentPlanSize,
  SAFE_AREA_BOTTOM,
  SAFE_AREA_LEFT,
  SAFE_AREA_RIGHT,
  SAFE_AREA_TOP,
} from "@/areas/stage"
import { e2eBreadcrumb } from "@/core/config"
import { logger } from "@/core/log"
import { isNativeRuntime, useBackButton } from "@/core/platform"
import { useHeadingFocus } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import type { RoomLayout } from "@/places/layout"
import type { LocalRoom } from "@/places/runtime"
import { CanvasDevicesDrawer } from "./controls/CanvasDevicesDrawer"
import { CanvasImagePanel } from "./controls/CanvasImagePanel"
import { CanvasSidePanel } from "./controls/CanvasSidePanel"
import { CanvasStatusBar } from "./controls/CanvasStatusBar"
import { CanvasToolbar } from "./controls/CanvasToolbar"
import { DecorationCatalogPanel } from "./controls/DecorationCatalogPanel"
import type { PanelId } from "./controls/panels"
import { LoadingGate } from "./LoadingGate"
import type { CanvasLocks } from "./model/canvasNodes"
import { primaryDecoration } from "./model/editor"
import { PlanCanvas } from "./PlanCanvas"
import { CanvasTelemetryProvider } from "./telemetry/CanvasTelemetry"
import { useCanvasLayoutActions } from "./useCanvasLayoutActions"
import { useRoomBesidePanel } from "./useRoomBesidePanel"

export interface RoomCanvasProps {
  room: LocalRoom
  /** All devices of the account; the plan shows those of the area. */
  devices: readonly LocalDevice[]
  onUpdateLayout: (roomId: string, layout: RoomLayout) => void
  onBack: () => void
  /**
   * A rejection is logged by the editor and goes no further, so a caller who wants the user to
   * hear of it must show that itself.
   */
  onSetBackgroundImage: (roomId: string, file: File) => Promise<unknown>
  isLayoutSaving?: boolean
  layoutJustSaved?: boolean
  /**
   * When given, it replaces two default texts, one for the plan and another for the devices
   * drawer.
   */
  emptyDevicesMessage?: string
  /** What the caller puts at the top of the devices drawer. */
  assignSlot?: ReactNode
}

/**
 * Used only in the native app, to keep the controls clear of the system bars and screen cut-outs.
 */
const SAFE_AREAS: CSSProperties = {
  paddingTop: SAFE_AREA_TOP,
  paddingBottom: `calc(0.75rem + ${SAFE_AREA_BOTTOM})`,
  paddingLeft: SAFE_AREA_LEFT,
  paddingRight: SAFE_AREA_RIGHT,
}

export function RoomCanvas(props: RoomCanvasProps) {
  const { room, devices } = props
  const roomId = room.room_id
  // Memoised because the plan builds its nodes again when this list is a new array; without it
  // each render of the parent would do so.
  const areaDevices = useMemo(
    () => devices.filter((device) => device.room_id === roomId),
    [devices, roomId],
  )
  // When the area changes while this stays mounted, the cleanup first reports the old id as
  // unmounted and then the new one is reported as mounted.
  useEffect(() => {
    e2eBreadcrumb("RoomCanvasFullScreen:mount", "mounted", { roomId })
    return () => e2eBreadcrumb("RoomCanvasFullScreen:unmount", "unmounted", { roomId })
  }, [roomId])
  // The key makes another area start from nothing: viewport, editor state, open panel and locks
  // all belong to the old one. `devices` has to come after the spread, or the full list of the
  // account would win over the filtered one.
  return (
    <ReactFlowProvider key={roomId}>
      <CanvasTelemetryProvider devices={areaDevices}>
        <PlanEditorScreen {...props} devices={areaDevices} />
      </CanvasTelemetryProvider>
    </ReactFlowProvider>
  )
}

/**
 * Here `devices` is already narrowed to the area, although the shared props type describes it as
 * the whole account's.
 */
function PlanEditorScreen({
  room,
  devices,
  onUpdateLayout,
  onBack,
  onSetBackgroundImage,
  isLayoutSaving = false,
  layoutJustSaved = false,
  emptyDevicesMessage,
  assignSlot,
}: RoomCanvasProps) {
  const { t } = useTranslation()
  const heading = useHeadingFocus()
  // Measured once, by passing the function itself as the initial state. A later resize or rotation
  // leaves the plan's size alone, so positions aren't read against a changed size in the middle of
  // editing.
  const [plan] = useState(currentPlanSize)
  const { editor, actions } = useCanvasLayoutActions(room, plan, onUpdateLayout)
  const [panel, setPanel] = useState<PanelId | null>(null)
  // The handler closes the panel, and is switched on only while one is open.
  useBackButton(panel !== null, () => setPanel(null))
  // One flag for each layer, both open at the start. They live in this component only, so they are
  // not saved with the layout.
  const [locks, setLocks] = useState<CanvasLocks>({ ico: false, dev: false })
  const frame = useRoomBesidePanel(editor.layout, panel !== null)

  // Both callbacks change only along with `actions`. `onSelect` is a dependency of the effect that
  // builds the nodes, so an inline function here would rebuild them on each render.
  const choose = useCallback(
    (id: string, isAdding: boolean) => {
      actions.select(id, isAdding)
      setPanel(null)
    },
    [actions],
  )
  const putAside = useCallback(() => {
    actions.deselect()
    setPanel(null)
  }, [actions])
  // Never rejects, as failures end in the log. `CanvasImagePanel` awaits it and then enables its
  // button again, so letting the error through would leave that button disabled.
  const setBackground = async (file: File) => {
    try {
      await onSetBackgroundImage(room.room_id, file)
    } catch (err) {
      logger.error("Failed to set background image", { err })
    }
  }

  // Choosing the panel that is already open closes it, and choosing another swaps them, so at most
  // one is shown. A lock is flipped in a copy: from both off, toggling `ico` gives `ico` true and
  // `dev` still false. The plan and the side panel share one positioned box, so the panel lies
  // over the plan and not over the toolbar.
  return (
    <div
      data-testid="room-canvas-overlay"
      className="relative flex h-full flex-col overflow-clip bg-card"
      style={isNativeRuntime() ? SAFE_AREAS : undefined}
    >
      <h1 {...heading} className="sr-only">
        {room.name}
      </h1>
      <CanvasToolbar
        decoration={primaryDecoration(editor)}
        selectionSize={editor.selection.length}
        actions={actions}
        canUndo={editor.done.length > 0}
        canRedo={editor.undone.length > 0}
        activePanel={panel}
        onTogglePanel={(id) => setPanel(panel === id ? null : id)}
        onBack={onBack}
        locks={locks}
        onToggleLock={(layer) => setLocks({ ...locks, [layer]: !locks[layer] })}
      />
      <div ref={frame} className="relative min-h-0 flex-1">
        <PlanCanvas
          room={room}
          devices={devices}
          plan={plan}
          locks={locks}
          emptyMessage={
            emptyDevicesMessage ?? t("rooms.canvas_no_devices", { button: t("rooms.panel_dev") })
          }
          editor={editor}
          actions={actions}
          onSelect={choose}
          onPutAside={putAside}
        />
        {panel && (
          <CanvasSidePanel
            panel={panel}
            isBelowEditStrip={editor.selection.length > 0}
            onClose={() => setPanel(null)}
          >
            {panel === "ico" && <DecorationCatalogPanel onAdd={actions.handleAddDecoration} />}
            {panel === "dev" && (
              <CanvasDevicesDrawer
                devices={devices}
                emptyMessage={emptyDevicesMessage ?? t("rooms.canvas_empty_devices")}
                assignSlot={assignSlot}
                onPlaceDevice={actions.handleAddDeviceNode}
                onAddLiveValue={actions.handleAddLiveValue}
              />
            )}
            {panel === "img" && <CanvasImagePanel onUpload={setBackground} />}
          </CanvasSidePanel>
        )}
      </div>
      <CanvasStatusBar name={room.name} isSaving={isLayoutSaving} justSaved={layoutJustSaved} />
      <LoadingGate name={room.name} devices={devices} />
    </div>
  )
}
