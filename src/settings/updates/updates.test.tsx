/*
 * Drives UpdatesSection through a fake desktop bridge on window: an empty section in a browser, a
 * download that starts once and can be retried, and answers of the wrong shape. Each desktop test
 * sets the bridge before showSection, because the section reads it while rendering. The bridge is
 * removed after each test so that the next one doesn't inherit it.
 */
import { screen } from "@testing-library/react"
import userEvent from "@testing-library/user-event"
import { afterEach, expect, it, vi } from "vitest"
import { showSection } from "../testing"
import { UpdatesSection } from "./UpdatesSection"

afterEach(() => {
  window.caldrimoDesktop = undefined
})

it("offers nothing in a browser", () => {
  showSection(<UpdatesSection />)
  expect(screen.getByTestId("updates-section").childElementCount).toBe(0)
})

it("installs an update once, and offers it again when that failed", async () => {
  // Replaced by the promise's own reject when downloadAndInstall runs, so the test decides when
  // the download fails.
  let fail = () => {}
  const downloadAndInstall = vi.fn(
    () => new Promise<void>((_, reject) => (fail = () => reject(new Error("disk full")))),
  )
  const found = { hasUpdate: true, latestVersion: "2.0.0", lastUpdateDate: "" }
  window.caldrimoDesktop = {
    isDesktop: true,
    checkForUpdates: async () => found,
    downloadAndInstall,
  }
  showSection(<UpdatesSection />)
  expect(screen.getByText("1.0.0")).toBeTruthy()

  await userEvent.click(screen.getByRole("button", { name: "Check for updates" }))
  const download = await screen.findByRole<HTMLButtonElement>("button", {
    name: /Download v2\.0\.0/,
  })
  await userEvent.click(download)
  await screen.findByText("Downloading...")
  // The button is disabled by now, so this second press must not start another download.
  await userEvent.click(download)
  expect(screen.getAllByRole("button")).toEqual([download])
  expect(downloadAndInstall).toHaveBeenCalledTimes(1)

  fail()
  await vi.waitFor(() => expect(download.disabled).toBe(false))
})

it("shows what it can read of an odd answer", async () => {
  // pop takes from the end: the first check gets "soon", the second the object.
  const answers: unknown[] = [{ hasUpdate: true, latestVersion: {}, releaseDate: 5 }, "soon"]
  window.caldrimoDesktop = {
    isDesktop: true,
    getVersion: () => ({}),
    checkForUpdates: async () => answers.pop(),
  }
  showSection(<UpdatesSection />)
  const check = () => userEvent.click(screen.getByRole("button", { name: "Check for updates" }))
  await check()
  await check()
  // A string name must match in full, so this also proves that no version follows the word.
  await screen.findByRole("button", { name: "Download" })
})
