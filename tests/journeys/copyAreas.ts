import type { Browser, Page } from "playwright-core"
import { areaCard, createArea, givePhoto } from "../areasPage"
import { DESK, PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import { createLanNetwork } from "../hosts/lan/network"

/** A phone's areas join those of the desktop, photos included, and leave again when undone. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const network = createLanNetwork()
  const open = async (host: "phone" | "desktop") => {
    const context = await browser.newContext({
      viewport: host === "phone" ? PHONE : DESK,
      locale: "en-GB",
    })
    await installHost(context, host, network)
    const page = await context.newPage()
    await signIn(page, baseUrl)
    await page.goto(`${baseUrl}/rooms`)
    return page
  }
  const [phone, desktop] = await Promise.all([open("phone"), open("desktop")])
  // The shell's own question before it restarts the app.
  desktop.on("dialog", (dialog) => dialog.accept())
  await createArea(phone, "North tent")
  await givePhoto(phone, "North tent")
  await createArea(desktop, "Mother closet")

  await phone.goto(`${baseUrl}/settings?section=lan-sync`)
  // Opened by hand, so that its address isn't the one to which the restart returns.
  await desktop.goto(`${baseUrl}/settings`)
  await desktop.getByTestId("settings-row-lan-receive").click()
  await pair(phone, desktop)
  await press(phone, "Not the same")
  await desktop.getByText("The phone cancelled the copy.").waitFor()
  await press(phone, "Start over")
  await press(desktop, "Start over")

  await pair(phone, desktop)
  await press(phone, "Same code")
  await press(desktop, "Matches")
  await desktop.getByText("New rooms: North tent.").waitFor()
  await desktop.getByText("Only on this computer and kept: Mother closet.").waitFor()
  await press(desktop, "Prepare")
  await press(desktop, "Apply and restart")
  await phone.getByText("Copy sent").waitFor()
  await desktop.getByText("The copy from the phone was applied on restart: Areas.").waitFor()

  await desktop.goto(`${baseUrl}/rooms`)
  await areaCard(desktop, "Mother closet").waitFor()
  await areaCard(desktop, "North tent").locator("img[src^='blob:']").first().waitFor()

  await desktop.goto(`${baseUrl}/settings?section=lan-receive`)
  await press(desktop, "Undo")
  await desktop.getByText("The last copy was undone on restart: Areas.").waitFor()
  await desktop.goto(`${baseUrl}/rooms`)
  await areaCard(desktop, "Mother closet").waitFor()
  await desktop.getByTestId("rooms-count").getByText("1 area").waitFor()
  await Promise.all([phone.context().close(), desktop.context().close()])
}

const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click()

/** Both screens show one code. */
async function pair(phone: Page, desktop: Page) {
  await press(phone, "Scan the desktop's QR code")
  await press(desktop, "Show the QR code")
  const code = await phone.getByTestId("lan-sync-sas").textContent()
  await desktop.getByTestId("lan-receive-sas").getByText(code!, { exact: true }).waitFor()
}
