import { render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { expect, it, vi } from "vitest"
import type { TeamConflictView } from "@/organizer/team/actions"
import { TeamConflictRow } from "./TeamConflictRow"

it("keeps the version that the grower chooses", async () => {
  const conflict = { conflictId: "c", kind: null, isFromHere: true } as TeamConflictView
  const resolve = vi.fn()
  render(
    <TeamConflictRow
      conflict={conflict}
      busy={false}
      merging={false}
      setMerging={() => {}}
      onPicked={() => {}}
      resolve={resolve}
    />,
  )
  await userEvent.click(screen.getByRole("button", { name: "Keep Team's" }))
  await userEvent.click(screen.getByRole("button", { name: "Use this device's" }))
  expect(resolve.mock.calls).toEqual([
    [conflict, "server"],
    [conflict, "incoming"],
  ])
})
