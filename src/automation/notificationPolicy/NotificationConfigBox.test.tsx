import { cleanup, render, screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { useState } from "react"
import { afterEach, expect, it } from "vitest"
import { parseNotifConfig, type TagNotifConfig } from "@/core/tags"
import { NotificationConfigBox } from "./NotificationConfigBox"

afterEach(cleanup)

let policy: TagNotifConfig
function Box({ stored }: { stored: unknown }) {
  const [value, setValue] = useState(() => parseNotifConfig(stored))
  policy = value
  return <NotificationConfigBox value={value} onChange={setValue} />
}

async function enter(field: string, text: string) {
  const input = screen.getByTestId<HTMLInputElement>(field)
  await userEvent.clear(input)
  await userEvent.type(input, `${text}{Enter}`)
  return input.value
}

it("replaces the level that is no longer offered without being opened", () => {
  render(<Box stored={{ level: "auto" }} />)
  expect(policy.level).toBe("warning")
})

it("keeps every number within its limits, minutes and seconds as one", async () => {
  render(<Box stored={{ repeat: { every_seconds: 119 } }} />)

  expect(await enter("notif-delay-input", "650")).toBe("600")
  expect(await enter("notif-delay-input", "12.5")).toBe("13")
  expect(await enter("notif-delay-input", "٤٥")).toBe("45")
  expect(await enter("notif-delay-input", " ")).toBe("0")
  expect(await enter("notif-repeat-max", " ")).toBe("1")

  await enter("notif-repeat-min", "1440")
  expect(policy.repeat.every_seconds).toBe(86_400)
  expect(screen.getByTestId<HTMLInputElement>("notif-repeat-sec").value).toBe("0")
  await enter("notif-repeat-min", "0")
  expect(await enter("notif-repeat-sec", "0")).toBe("1")
  expect(policy.repeat.every_seconds).toBe(1)
})

it("lists the channels in their own order, whatever the order of choosing", async () => {
  render(<Box stored={{ channels: ["push"] }} />)
  await userEvent.click(screen.getByTestId("notif-channel-in_app"))
  expect(policy.channels).toEqual(["in_app", "push"])
  await userEvent.click(screen.getByTestId("notif-channel-in_app"))
  await userEvent.click(screen.getByTestId("notif-channel-push"))
  expect(policy.channels).toEqual([])
})
