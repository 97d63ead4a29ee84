import { useCallback, useEffect, useMemo, useRef, useState } from "react"
import { toast } from "sonner"
import type { PlanSize } from "@/areas/stage"
import { useTranslation } from "@/i18n"
import type { LocalRoom } from "@/places/runtime"
import {
  clearSelection,
  openEditor,
  type PlanEditor,
  receiveStored,
  redo,
  select,
  undo,
} from "./model/editor"
import {
  addDecoration,
  changeSelected,
  type DroppedNode,
  dropNode,
  type LayerDirection,
  liveValueId,
  moveLayer,
  placeDevice,
  removeSelected,
  resizeBy,
  rotateBy,
} from "./model/edits"

const UNDO_TOAST = "plan-undo"

export type CanvasLayoutActions = ReturnType<typeof useCanvasLayoutActions>["actions"]

/** The plan being edited, and everything that can be done to it. */
export function useCanvasLayoutActions(
  room: LocalRoom,
  plan: PlanSize,
  onUpdateLayout: (roomId: string, layout: PlanEditor["layout"]) => void,
) {
  const { t } = useTranslation()
  const [editor, setEditor] = useState(() => openEditor(room.layout))
  // Several edits may come before the next drawing; each builds on the one before.
  const latest = useRef(editor)
  const show = useCallback((next: PlanEditor) => {
    latest.current = next
    setEditor(next)
  }, [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a new save can bring another layout
  useEffect(() => {
    show(receiveStored(latest.current, room.layout))
  }, [room.updated_at, show])

  // Its undo would take back whatever came last, not the edit it speaks of.
  useEffect(() => () => void toast.dismiss(UNDO_TOAST), [])

  const actions = useMemo(() => {
    const edit = (step: (editor: PlanEditor) => PlanEditor) => {
      const next = step(latest.current)
      if (next === latest.current) return
      toast.dismiss(UNDO_TOAST)
      show(next)
      onUpdateLayout(room.room_id, next.layout)
    }
    const offerUndo = (message: string) =>
      toast(message, {
        id: UNDO_TOAST,
        // At the top it would lie over the editor's own keys.
        position: "bottom-center",
        action: { label: t("rooms.undo", "Deshacer"), onClick: () => edit(undo) },
      })
    const handleAddDecoration = (catalogItemId: string, imageUrl?: string) => {
      const id = `decoration-${catalogItemId}-${crypto.randomUUID()}`
      edit((editor) =>
        addDecoration(editor, plan, { id, catalogItemId, ...(imageUrl && { imageUrl }) }),
      )
    }
    return {
      handleAddDecoration,
      handleAddLiveValue: (deviceKey: string, metricKey: string) =>
        handleAddDecoration(liveValueId(deviceKey, metricKey)),
      handleAddDeviceNode: (deviceId: string) => {
        const isNew = !Object.hasOwn(latest.current.layout.devices, deviceId)
        edit((editor) => placeDevice(editor, plan, deviceId))
        if (isNew) offerUndo(t("rooms.device_placed"))
      },
      handleResize: (step: number) => edit((editor) => changeSelected(editor, resizeBy(step))),
      handleRotate: (step: number) => edit((editor) => changeSelected(editor, rotateBy(step))),
      handleOpacity: (opacity: number) =>
        edit((editor) => changeSelected(editor, () => ({ opacity }))),
      handleDecorationOrder: (direction: LayerDirection) =>
        edit((editor) => moveLayer(editor, direction)),
      handleRemoveSelectedDecoration: () => {
        if (latest.current.selection.length === 0) return
        edit(removeSelected)
        offerUndo(t("rooms.decoration_deleted", "Elemento eliminado"))
      },
      handleDrop: (node: DroppedNode) => edit((editor) => dropNode(editor, node)),
      undo: () => edit(undo),
      redo: () => edit(redo),
      select: (id: string, isAdding: boolean) => show(select(latest.current, id, isAdding)),
      deselect: () => show(clearSelection(latest.current)),
    }
  }, [onUpdateLayout, plan, room.room_id, show, t])

  return { editor, actions }
}
