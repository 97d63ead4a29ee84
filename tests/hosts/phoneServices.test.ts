import { beforeAll, beforeEach, describe, expect, it, vi } from "vitest"
import { type FakePhone, installPhone } from "./phone"

const ana = { id: "ana", tenant_id: "tent-1" }
const SUBSCRIPTIONS = "/notifications/push/subscriptions"

// The first load compiles every module it reaches.
beforeAll(async () => {
  installPhone(async () => undefined)
  await import("@/core/phone")
}, 60_000)

let phone: FakePhone
beforeEach(() => {
  localStorage.clear()
  vi.resetModules()
  phone = installPhone(async () => undefined)
  for (const level of ["info", "warn"] as const) {
    vi.spyOn(console, level).mockImplementation(() => undefined)
  }
})

describe("the back button", () => {
  it("goes to the screen first, then back in the history, then out of the app", async () => {
    const { initNativeShell } = await import("@/core/phone")
    await initNativeShell()
    const back = vi.spyOn(window.history, "back").mockImplementation(() => undefined)

    const close = vi.fn((event: Event) => event.preventDefault())
    window.addEventListener("ombrix:back", close, { once: true })
    phone.emit("App", "backButton", { canGoBack: true })
    expect(close).toHaveBeenCalled()
    expect(back).not.toHaveBeenCalled()

    phone.emit("App", "backButton", { canGoBack: true })
    expect(back).toHaveBeenCalledTimes(1)
    expect(phone.callsOf("App", "exitApp")).toHaveLength(0)

    phone.emit("App", "backButton", { canGoBack: false })
    await vi.waitFor(() => expect(phone.callsOf("App", "exitApp")).toHaveLength(1))
  })
})

it("keeps the phone's white signs on black, also where the page lies under them", async () => {
  const { initNativeShell } = await import("@/core/phone")
  document.body.replaceChildren()
  await initNativeShell()
  expect(phone.callsOf("SystemBars", "setStyle")).toEqual([{ style: "DARK", bar: "StatusBar" }])
  const under = document.body.querySelector(".bg-black")
  expect(under?.classList).toContain("h-[env(safe-area-inset-top)]")
})

it("writes the local databases out when the app leaves the foreground", async () => {
  phone.plugins.StatusBar = {}
  const { initNativeShell } = await import("@/core/phone")
  const checkpoint = vi.fn(async () => undefined)
  await initNativeShell([() => Promise.reject(new Error("disk full")), checkpoint])
  phone.emit("App", "appStateChange", { isActive: true })
  expect(checkpoint).not.toHaveBeenCalled()
  phone.emit("App", "appStateChange", { isActive: false })
  expect(checkpoint).toHaveBeenCalledTimes(1)
  expect(phone.callsOf("Keyboard", "setResizeMode")).toEqual([{ mode: "body" }])
})

describe("a push", () => {
  async function start(inbox: unknown[] | null) {
    const { answerRequests } = await import("@/core/http/testing")
    answerRequests(() => (inbox ? { data: inbox } : { status: 503 }))
    const { initPush } = await import("@/core/phone")
    const navigate = vi.fn()
    await initPush(navigate)
    return navigate
  }
  async function shown() {
    await vi.waitFor(() => expect(phone.callsOf("LocalNotifications", "schedule")).toHaveLength(1))
    return phone.callsOf("LocalNotifications", "schedule")[0]
  }

  it.each([
    ["critical", "caldrimo_critical"],
    ["warning", "caldrimo_warning"],
    ["toString", "caldrimo_info"],
    [undefined, "caldrimo_info"],
  ])("of level %s shows on the channel %s, even without the service", async (level, channelId) => {
    await start(null)
    phone.emit("FirebaseMessaging", "notificationReceived", { notification: { data: { level } } })
    const notification = { title: "Caldrimo", channelId, isExactNotification: false }
    expect(await shown()).toMatchObject({ notifications: [notification] })
  })

  it("has its channels named in the language that the user's preferences bring later", async () => {
    await start(null)
    const { i18n } = await import("@/i18n")
    await i18n.changeLanguage("es")
    const newest = () => phone.callsOf("LocalNotifications", "createChannel").slice(-3)
    await vi.waitFor(() =>
      expect(newest()).toMatchObject(
        ["Notificaciones", "Alertas", "Críticas"].map((name) => ({ name })),
      ),
    )
  })

  it("shows the newest unread message, outside the ids of reminders", async () => {
    const message = { event_type: "alarm", body: "Tent 1", created_at: "2026-01-01T00:00:00Z" }
    const navigate = await start([
      { ...message, id: "2", title: "Read", read_at: "2026-01-01T00:00:00Z" },
      { ...message, id: "1", title: "Too hot", read_at: null },
    ])
    phone.emit("FirebaseMessaging", "notificationReceived", { notification: {} })
    const { notifications } = (await shown()) as { notifications: { id: number; title: string }[] }
    expect(notifications[0]?.title).toBe("Too hot")
    expect(notifications[0]?.id).toBeLessThan(1_000_000_000)

    phone.emit("LocalNotifications", "localNotificationActionPerformed", {})
    expect(navigate).toHaveBeenCalledWith("/notifications")
  })
})

describe("the push subscription", () => {
  async function start(revoked: boolean) {
    const { answerRequests, fakeToken } = await import("@/core/http/testing")
    const sent = answerRequests(({ line }) => ({
      data: line.includes("logout") ? { revoked } : {},
    }))
    const { useAuthStore } = await import("@/core/session")
    const { installPushForUser } = await import("@/core/phone")
    installPushForUser()
    expect(sent).toHaveLength(0)
    useAuthStore.getState().setAuth(ana, fakeToken("ana"), "refresh")
    await vi.waitFor(() => expect(sent).toHaveLength(1))
    await useAuthStore.getState().logoutGlobal()
    return sent.map(({ line }) => line)
  }

  it("follows the sign-in and ends before the token is revoked", async () => {
    expect(await start(true)).toEqual([
      `POST ${SUBSCRIPTIONS}`,
      `DELETE ${SUBSCRIPTIONS}`,
      "POST /auth/logout-global",
    ])
  })

  it("returns when the sign-out fails", async () => {
    const sent = await start(false)
    await vi.waitFor(() => expect(phone.callsOf("FirebaseMessaging", "getToken")).toHaveLength(2))
    expect(sent.slice(0, 3)).toContain(`DELETE ${SUBSCRIPTIONS}`)
  })

  it("and the sign-in kept by Firebase end with a session that was ended from elsewhere", async () => {
    vi.spyOn(console, "error").mockImplementation(() => {})
    const { answerRequests, fakeToken } = await import("@/core/http/testing")
    const { client } = await import("@/core/http")
    const { useAuthStore } = await import("@/core/session")
    const { installPushForUser } = await import("@/core/phone")
    phone.plugins.FirebaseAuthentication!.getCurrentUser = () => ({ user: { uid: "fb-ana" } })
    const isRevoked = { status: 401, data: { detail: "Session revoked" } }
    const sent = answerRequests(({ line }) => (line.includes(SUBSCRIPTIONS) ? {} : isRevoked))
    useAuthStore.getState().setAuth(ana, fakeToken("ana"), "refresh", "fb-ana")
    installPushForUser()
    await vi.waitFor(() => expect(sent).toHaveLength(1))
    let forget = () => {}
    phone.plugins.FirebaseMessaging!.deleteToken = () =>
      new Promise<void>((resolve) => {
        forget = resolve
      })

    await expect(client.get("/devices")).rejects.toThrow()
    await vi.waitFor(() =>
      expect(phone.callsOf("FirebaseAuthentication", "signOut")).toHaveLength(1),
    )
    await vi.waitFor(() =>
      expect(phone.callsOf("FirebaseMessaging", "deleteToken")).toHaveLength(1),
    )
    useAuthStore.getState().setAuth({ ...ana, id: "ben" }, fakeToken("ben"), "refresh")
    await new Promise((resolve) => setTimeout(resolve, 20))
    expect(phone.callsOf("FirebaseMessaging", "getToken")).toHaveLength(1)
    forget()
    await vi.waitFor(() => expect(phone.callsOf("FirebaseMessaging", "getToken")).toHaveLength(2))
  })

  it.each([
    ["the network is back", () => window.dispatchEvent(new Event("online"))],
    ["the grower comes back to the app", () => phone.emit("App", "resume", {})],
  ])("is made up for as soon as %s", async (_, comeBack) => {
    const { answerRequests, fakeToken } = await import("@/core/http/testing")
    let status = 0
    const sent = answerRequests(() => ({ status, data: {} }))
    const { useAuthStore } = await import("@/core/session")
    const { installPushForUser } = await import("@/core/phone")
    useAuthStore.getState().setAuth(ana, fakeToken("ana"), "refresh")
    installPushForUser()
    await vi.waitFor(() => expect(sent).toHaveLength(1))
    await new Promise((resolve) => setTimeout(resolve, 20))

    status = 200
    comeBack()
    await vi.waitFor(() => expect(sent).toHaveLength(2))
  })

  it("isn't made without permission", async () => {
    phone.plugins.FirebaseMessaging!.requestPermissions = () => ({ receive: "denied" })
    const { registerPush } = await import("@/core/phone")
    expect(await registerPush()).toBe("permission-denied")
    expect(phone.callsOf("FirebaseMessaging", "getToken")).toHaveLength(0)
  })

  it("is made when the grower comes back from allowing it in the phone's settings", async () => {
    const messaging = phone.plugins.FirebaseMessaging!
    let receive = "denied"
    messaging.requestPermissions = messaging.checkPermissions = () => ({ receive })
    const { answerRequests, fakeToken } = await import("@/core/http/testing")
    const sent = answerRequests(() => ({ data: {} }))
    const { useAuthStore } = await import("@/core/session")
    const { installPushForUser } = await import("@/core/phone")
    useAuthStore.getState().setAuth(ana, fakeToken("ana"), "refresh")
    installPushForUser()
    await vi.waitFor(() =>
      expect(phone.callsOf("FirebaseMessaging", "requestPermissions")).toHaveLength(1),
    )
    await new Promise((resolve) => setTimeout(resolve, 20))

    receive = "granted"
    phone.emit("App", "resume", {})
    await vi.waitFor(() => expect(sent).toHaveLength(1))
  })
})
