import { expect, it } from "vitest"
import { i18n } from "@/i18n"
import { OrganizerNotFoundError, OrganizerValidationError } from "@/organizer/data/scope"
import { openTestOrganizer } from "@/organizer/data/store/testing"
import { buildShareText } from "./model/shareText"
import { buildAssistantSharePreview, releaseSharedItems } from "./preview"

it("shows and releases exactly what was read, and nothing else", async () => {
  const { store } = await openTestOrganizer()
  const due_at = new Date(2026, 2, 10, 9, 30)
  const task = await store.tasks.create({ name: "Water", description: "Two litres", due_at })
  const note = await store.notes.create({ content: "EC 1.4" })
  const preview = await buildAssistantSharePreview(store, [
    { kind: "task", id: task.id },
    { kind: "note", id: note.id },
  ])
  expect(buildShareText(i18n.t, await releaseSharedItems(preview, preview.digest))).toBe(
    "Here is something from my Organizer:\n\nTask: Water\nTwo litres\nWhen: 2026-03-10 09:30\n\nNote: EC 1.4",
  )

  const [first] = preview.items
  const changed = { ...preview, items: [{ ...first!, text: "Something else" }] }
  await expect(releaseSharedItems(changed, preview.digest)).rejects.toThrow(
    OrganizerValidationError,
  )
  await store.notes.delete(note.id)
  await expect(buildAssistantSharePreview(store, [{ kind: "note", id: note.id }])).rejects.toThrow(
    OrganizerNotFoundError,
  )
})
