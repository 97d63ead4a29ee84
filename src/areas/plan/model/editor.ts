import { normalizeRoomLayout, type RoomLayout } from "@/places/layout"

export interface PlanEditor {
  layout: RoomLayout
  /** Decoration ids in the order they were chosen. */
  selection: readonly string[]
  undone: readonly RoomLayout[]
  done: readonly RoomLayout[]
  /** What the area may hold now: the layout last seen stored, and those handed out since. */
  handedOut: readonly RoomLayout[]
}

const UNDO_STEPS = 50

export function openEditor(stored: unknown): PlanEditor {
  const layout = normalizeRoomLayout(stored)
  return { layout, selection: [], undone: [], done: [], handedOut: [layout] }
}

/** The decoration whose values the toolbar shows. */
export function primaryDecoration({ layout, selection }: PlanEditor) {
  return layout.decorations.find(({ id }) => id === selection[0])
}

/** Every edit is a step to undo, even one that changes nothing. */
export function commit(
  editor: PlanEditor,
  change: Partial<RoomLayout>,
  selected = primaryDecoration(editor)?.id,
): PlanEditor {
  const layout = normalizeRoomLayout({ ...editor.layout, ...change })
  return {
    layout,
    selection: layout.decorations.some(({ id }) => id === selected) ? [selected as string] : [],
    done: [...editor.done, editor.layout].slice(-UNDO_STEPS),
    undone: [],
    handedOut: [...editor.handedOut, layout],
  }
}

export function undo(editor: PlanEditor): PlanEditor {
  const layout = editor.done.at(-1)
  if (!layout) return editor
  const undone = [...editor.undone, editor.layout]
  return restore(editor, layout, { done: editor.done.slice(0, -1), undone })
}

export function redo(editor: PlanEditor): PlanEditor {
  const layout = editor.undone.at(-1)
  if (!layout) return editor
  const done = [...editor.done, editor.layout]
  return restore(editor, layout, { done, undone: editor.undone.slice(0, -1) })
}

function restore(
  { handedOut }: PlanEditor,
  layout: RoomLayout,
  history: Pick<PlanEditor, "done" | "undone">,
): PlanEditor {
  return { layout, selection: [], handedOut: [...handedOut, layout], ...history }
}

/**
 * Takes in what the area holds after a save. Saves come back late and not one by one, so only a
 * layout that this editor never handed out comes from elsewhere and replaces the one shown.
 */
export function receiveStored(editor: PlanEditor, stored: unknown): PlanEditor {
  const layout = normalizeRoomLayout(stored)
  const text = JSON.stringify(layout)
  const own = editor.handedOut.findIndex((one) => JSON.stringify(one) === text)
  if (own === 0) return editor
  if (own > 0) return { ...editor, handedOut: editor.handedOut.slice(own) }
  return { ...editor, layout, selection: [], handedOut: [layout] }
}

export function select(editor: PlanEditor, id: string, isAdding: boolean): PlanEditor {
  if (!isAdding) return { ...editor, selection: [id] }
  const others = editor.selection.filter((other) => other !== id)
  const isNew = others.length === editor.selection.length
  return { ...editor, selection: isNew ? [...others, id] : others }
}

export function clearSelection(editor: PlanEditor): PlanEditor {
  return editor.selection.length === 0 ? editor : { ...editor, selection: [] }
}
