/*
 * Drives a number field as a user would, by clicks and keys, and checks which entries reach
 * onChange. The field under test takes 500 to 5000 in steps of 10, so 900 is valid and 905 is not.
 * Clicking selects the shown value, so the first key typed replaces it.
 */
import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { toast } from "sonner"
import { afterEach, describe, expect, it, vi } from "vitest"
import { Dialog, DialogContent } from "@/core/ui"
import { NumericSettingField } from "./NumericSettingField"

describe("a number setting", () => {
  const onChange = vi.fn()
  afterEach(() => {
    cleanup()
    // The mock is shared by the tests, so calls left in it would count in the next one.
    onChange.mockReset()
  })
  const field = (value: number | undefined, disabled = false) => (
    <NumericSettingField
      name="co2_setpoint"
      label="Target"
      value={value}
      min={500}
      max={5000}
      step={10}
      disabled={disabled}
      onChange={onChange}
    />
  )
  const input = () => screen.getByLabelText<HTMLInputElement>("Target")

  it("stays usable while the value of another field is being saved", async () => {
    const { rerender } = render(field(800))
    await userEvent.click(input())
    await userEvent.keyboard("9")
    // Stands for a save that begins between two keystrokes.
    rerender(field(800, true))
    await userEvent.keyboard("00")
    expect(input().disabled).toBe(false)
    await userEvent.tab()
    expect(onChange).toHaveBeenCalledExactlyOnceWith(900)
    // The entry ended with the blur, so `disabled` takes hold only now.
    expect(input().disabled).toBe(true)
  })

  it("keeps what is typed over a new report, and shows the report when nothing was typed", async () => {
    const { rerender } = render(field(800))
    await userEvent.click(input())
    // The field holds the text it had at focus, 800, until it is left. As nothing was typed,
    // leaving commits nothing and uncovers the 850.
    rerender(field(850))
    expect(input().value).toBe("800")
    await userEvent.tab()
    expect(input().value).toBe("850")
    expect(onChange).not.toHaveBeenCalled()
  })

  // Each row ends without a commit, but by another way: 905 is refused, Escape drops the entry,
  // and empty text counts as no entry.
  it.each([
    ["905{Enter}", "a value off its steps"],
    ["900{Escape}", "a cancelled entry"],
    ["{Delete}{Enter}", "an emptied field"],
  ])("goes back to its value after %s: %s", async (keys) => {
    render(field(800))
    await userEvent.click(input())
    await userEvent.keyboard(keys)
    expect(input().value).toBe("800")
    expect(onChange).not.toHaveBeenCalled()
  })

  // Columns are the keys, the expected onChange calls and the expected warnings. Typing 800 over
  // 800 still counts as an entry. In the last row Enter has already refused 905, and the warning
  // comes because that refusal was still on show.
  it.each([
    ["900", [[900]], []],
    ["800", [[800]], []],
    ["900{Escape}", [], []],
    ["905", [], ["Not saved"]],
    ["905{Enter}", [], ["Not saved"]],
  ])(
    "hands on what was typed when its screen goes, or says that it can't: %s",
    async (keys, handedOn, told) => {
      const warning = vi.spyOn(toast, "warning")
      const { unmount } = render(field(800))
      await userEvent.click(input())
      await userEvent.keyboard(keys)
      unmount()
      expect(onChange.mock.calls).toEqual(handedOn)
      expect(warning.mock.calls.map(([text]) => text)).toEqual(told)
    },
  )

  it("goes on saying what it takes after a refusal, until it is entered again", async () => {
    render(field(800))
    await userEvent.click(input())
    await userEvent.keyboard("905{Enter}")
    // The label in front is visually hidden, but textContent includes it.
    expect(screen.getByRole("alert").textContent).toBe("Target: 500, 510 … 5000")
    await userEvent.click(input())
    // Focus clears the refusal; the range still shows, as a plain hint without the alert role.
    expect(screen.queryByRole("alert")).toBeNull()
  })

  it("cancels its entry on Escape without closing the dialog around it", async () => {
    const close = vi.fn()
    render(
      <Dialog open onOpenChange={close}>
        <DialogContent>{field(800)}</DialogContent>
      </Dialog>,
    )
    await userEvent.click(input())
    await userEvent.keyboard("900{Escape}")
    expect(input().value).toBe("800")
    expect(close).not.toHaveBeenCalled()
    // Nothing is being edited any more, so this Escape is the dialog's.
    await userEvent.keyboard("{Escape}")
    expect(close).toHaveBeenCalled()
  })
})
