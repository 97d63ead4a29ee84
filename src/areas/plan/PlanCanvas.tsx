/*
 * Draws the plan of one area with React Flow and turns gestures and keys into calls on the
 * editor's actions. Edits go round in a circle: a gesture calls an action, the editor's layout or
 * selection changes, and `usePlanNodes` builds the nodes again from it. In between, React Flow's
 * own node changes, such as the steps of a drag, live in local state and reach the layout only on
 * the drop. It must be rendered inside a `ReactFlowProvider`, as it uses the flow's hooks outside
 * `ReactFlow` itself.
 */
import {
  Background,
  Panel,
  ReactFlow,
  useNodesState,
  useOnViewportChange,
  useReactFlow,
} from "@xyflow/react"
import { useCallback, useEffect, useRef } from "react"
import { type PlanSize, planDeviceSize } from "@/areas/stage"
import type { DeviceRecord } from "@/core/deviceApi"
import { logger } from "@/core/log"
import { isNativeRuntime, useMediaQuery } from "@/core/platform"
import { cn } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import type { LocalRoom } from "@/places/runtime"
import {
  buildCanvasNodes,
  type CanvasLocks,
  type CanvasNode,
  replaceNodes,
} from "./model/canvasNodes"
import type { PlanEditor } from "./model/editor"
import { DecorationNode } from "./nodes/DecorationNode"
import { DeviceNode } from "./nodes/DeviceNode"
import { RoomNode } from "./nodes/RoomNode"
import { TelemetryNode } from "./nodes/TelemetryNode"
import type { CanvasLayoutActions } from "./useCanvasLayoutActions"
import { useCanvasShortcuts } from "./useCanvasShortcuts"
import "./plan.css"

/**
 * Kept outside the component so that the object stays the same between renders; React Flow warns
 * about a new one each time and would mount the nodes afresh.
 */
const CANVAS_NODE_TYPES = {
  roomNode: RoomNode,
  decorationNode: DecorationNode,
  deviceNode: DeviceNode,
  telemetryNode: TelemetryNode,
}
/**
 * How far the view may be panned past each edge of the plan, in plan units: a plan of 400 by 700
 * can be moved from -38 to 438 across and from -38 to 738 down.
 */
const PAN_MARGIN = 38
/**
 * Dragged nodes land on multiples of 8, so one let go at 21 comes to rest at 24.
 */
const GRID: [number, number] = [8, 8]

interface PlanCanvasProps {
  room: LocalRoom
  /** The devices of the area. */
  devices: readonly DeviceRecord[]
  /**
   * Should keep its identity between renders, like `locks` and `onSelect`: the nodes are built
   * again whenever one of them is a new object or function.
   */
  plan: PlanSize
  locks: CanvasLocks
  emptyMessage: string
  editor: PlanEditor
  actions: CanvasLayoutActions
  onSelect: (id: string, isAdding: boolean) => void
  onPutAside: () => void
}

export function PlanCanvas(props: PlanCanvasProps) {
  const { room, devices, plan, locks, editor, actions, onPutAside } = props
  const { t } = useTranslation()
  const { zoomIn, zoomOut } = useReactFlow()
  const isPhone = isNativeRuntime()
  const { nodes, onNodesChange } = usePlanNodes(props)
  const isTouch = useMediaQuery("(pointer: coarse)")
  // Tells a real drag from a press that ends where it began. Starting clears it and moving sets
  // it, so a drag that stops without a move never reaches `handleDrop`. This matters most on
  // touch, where the drag threshold is 0. A ref is enough, since nothing drawn depends on it.
  const hasMoved = useRef(false)
  const frame = useRef<HTMLDivElement>(null)
  useOnViewportChange({
    onChange: useCallback(({ zoom }: { zoom: number }) => {
      // Written straight to the element as a CSS variable, so zooming doesn't render the whole
      // canvas again for each step.
      frame.current?.style.setProperty("--plan-zoom", String(zoom))
    }, []),
  })
  useCanvasShortcuts({
    undo: actions.undo,
    redo: actions.redo,
    // With decorations locked the key does nothing. Undo and redo aren't held back by the lock.
    delete: () => !locks.ico && actions.handleRemoveSelectedDecoration(),
    deselect: onPutAside,
    "zoom-in": () => zoomIn({ duration: 150 }),
    "zoom-out": () => zoomOut({ duration: 150 }),
  })

  // The native app gets narrower zoom limits, 0.3 to 2.5 against 0.2 to 4, and mounts only the
  // nodes in view. The opening fit goes by the room node alone, so things lying elsewhere don't
  // shrink it, and it stops at a zoom of 1.5 or 2 however small the room is. A click on the room
  // node counts like one on the empty pane, since the room covers most of what a user sees as
  // background.
  return (
    <div ref={frame} className={cn("plan-canvas size-full", isPhone && "plan-canvas-phone")}>
      <ReactFlow
        nodes={nodes}
        nodeTypes={CANVAS_NODE_TYPES}
        onNodesChange={onNodesChange}
        onNodeDragStart={() => {
          hasMoved.current = false
        }}
        onNodeDrag={() => {
          hasMoved.current = true
        }}
        onNodeDragStop={(_, node) => hasMoved.current && actions.handleDrop(node)}
        onNodeClick={(_, node) => node.type === "roomNode" && onPutAside()}
        onPaneClick={onPutAside}
        onError={(id, message) => logger.error("RoomCanvas", { id, message })}
        fitView
        fitViewOptions={{
          nodes: [{ id: `room-${room.room_id}` }],
          duration: 400,
          ...(isPhone ? { padding: "4%", maxZoom: 1.5 } : { padding: "5%", maxZoom: 2 }),
        }}
        minZoom={isPhone ? 0.3 : 0.2}
        maxZoom={isPhone ? 2.5 : 4}
        translateExtent={[
          [-PAN_MARGIN, -PAN_MARGIN],
          [plan.width + PAN_MARGIN, plan.height + PAN_MARGIN],
        ]}
        snapToGrid
        snapGrid={GRID}
        // Browsers hold back a finger's first movement; a threshold on top would leave things behind.
        nodeDragThreshold={isTouch ? 0 : 3}
        onlyRenderVisibleElements={isPhone}
        nodesConnectable={false}
        connectOnClick={false}
        nodesFocusable={false}
        // The canvas's own keys would move and delete what it shows, but not what is saved.
        disableKeyboardA11y
        deleteKeyCode={null}
        selectionKeyCode={null}
        multiSelectionKeyCode={null}
        elevateNodesOnSelect={false}
        forceColorMode="light"
        proOptions={{ hideAttribution: true }}
      >
        <Background gap={16} size={1.5} color="rgba(16, 185, 129, 0.08)" />
        {editor.layout.decorations.length === 0 && devices.length === 0 && (
          <Panel position="top-center">
            <p
              data-testid="canvas-hint-empty"
              className="rounded-full border bg-card px-4 py-2 text-sm font-medium"
            >
              {t("rooms.canvas_hint_empty", "Pulsa ICO para añadir elementos")}
            </p>
          </Panel>
        )}
      </ReactFlow>
    </div>
  )
}

/** The canvas keeps nodes of its own, in which a drag goes on; each edit builds them anew. */
function usePlanNodes(props: PlanCanvasProps) {
  const { room, devices, plan, locks, emptyMessage, editor, onSelect } = props
  const { room_id: roomId, name, background_image: backgroundImage } = room
  const { layout, selection } = editor
  const { t } = useTranslation()
  // Starts empty and is filled by the effect below, so the first render has no nodes.
  const [nodes, setNodes, onNodesChange] = useNodesState<CanvasNode>([])
  useEffect(() => {
    const area = {
      roomId,
      name,
      backgroundImage,
      devices,
      emptyMessage,
      size: plan,
      deviceSize: planDeviceSize(),
      locks,
      // Looks up labels that are only known as plain strings. As it uses `t`, a change of language
      // builds the nodes again.
      labelOf: (key: string) => t(tKey(key)),
    }
    // The updater form hands `replaceNodes` the nodes as they are now, including local changes.
    // Reading `nodes` instead would make it a dependency, and each drag step would then run the
    // effect again.
    setNodes((shown) => replaceNodes(shown, buildCanvasNodes(area, layout, selection, onSelect)))
  }, [
    roomId,
    name,
    backgroundImage,
    devices,
    emptyMessage,
    plan,
    locks,
    layout,
    selection,
    onSelect,
    t,
    setNodes,
  ])
  return { nodes, onNodesChange }
}
