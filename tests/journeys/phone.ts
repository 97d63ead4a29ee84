import assert from "node:assert/strict"
import type { Browser } from "playwright-core"
import { DEMO, PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import type { FakePhone } from "../hosts/phone"
import { serviceAt } from "../service"

declare global {
  interface Window {
    fakePhone: FakePhone
    __setNavTab?: (tab: string) => void
  }
}

/** The app as the phone runs it: its database, its pushes and its back button. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true })
  await installHost(context, "phone")
  const page = await context.newPage()
  const subscription = page.waitForResponse((answer) =>
    answer.url().includes("/push/subscriptions"),
  )
  await signIn(page, baseUrl)
  assert.equal((await subscription).status(), 201, "the push token is subscribed after the sign-in")

  // Only a start with somebody signed in counts as opening the app.
  await page.reload()
  await page.waitForFunction(() =>
    window.fakePhone
      .callsOf("CapacitorSQLite", "run")
      .some((call) => JSON.stringify(call).includes("app_opened")),
  )

  await page.evaluate(() =>
    window.fakePhone.emit("FirebaseMessaging", "notificationReceived", {
      notification: { data: { level: "critical" } },
    }),
  )
  await page.waitForFunction(() =>
    window.fakePhone
      .callsOf("LocalNotifications", "schedule")
      .some((call) => JSON.stringify(call).includes("caldrimo_critical")),
  )

  const opened = new URL(page.url()).pathname
  await page.evaluate(() => window.__setNavTab?.("settings"))
  await page.waitForURL("**/settings")
  await page.getByTestId("settings-row-about").click()
  const goBack = () =>
    page.evaluate(() => window.fakePhone.emit("App", "backButton", { canGoBack: true }))
  await goBack()
  await page.getByTestId("settings-list").waitFor()
  await goBack()
  await page.waitForURL(`**${opened}`)

  await serviceAt(baseUrl).revokeSessions(DEMO.email)
  await page.reload()
  await page.waitForURL("**/welcome")
  await page.waitForFunction(keepsNoFirebaseSession)
  await context.close()
}

/** Whoever finds a lost phone could open a new session with what is left there. */
const keepsNoFirebaseSession = () =>
  new Promise<boolean>((resolve, reject) => {
    const opening = indexedDB.open("firebaseLocalStorageDb")
    opening.onerror = () => reject(opening.error)
    opening.onsuccess = () => {
      const database = opening.result
      const store = database.transaction("firebaseLocalStorage").objectStore("firebaseLocalStorage")
      const counting = store.count()
      counting.onsuccess = () => {
        database.close()
        resolve(counting.result === 0)
      }
    }
  })
