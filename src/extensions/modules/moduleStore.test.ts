/*
 * Drives the module store through a fake desktop installer placed on window, and checks the
 * store's state and the card view derived from it. An install stays pending until finish gives the
 * answer, so progress can be reported in between. The store is one object shared by the tests: its
 * fields are reset before each, and tests that install call teardown to end the progress
 * subscription.
 */
import { beforeEach, expect, it, vi } from "vitest"
import type { ModuleCatalogEntry } from "@/extensions/installer"
import { moduleCardView } from "./model/moduleCardView"
import { useModuleInstallStore } from "./moduleStore"

const SLUG = "light-hours"

type Listener = (event: object) => void

/** The desktop shell's installer, which answers when the test says so. */
function installer() {
  const listeners = new Set<Listener>()
  const requests: { requestId: string }[] = []
  // Replaced by the resolver of the newest installModule call, so finish answers that one; before
  // such a call it does nothing.
  let settle = (_answer: object) => {}
  const answers: Record<string, () => object | Promise<object>> = {
    catalog: () => ({ ok: true, value: { modules: [] } }),
    refreshCatalog: () => ({ ok: false, code: "NO_NETWORK", message: "no network" }),
    installModule: () => new Promise((resolve) => (settle = resolve)),
    uninstallModule: () => ({ ok: false, message: "in use" }),
  }
  const ombrix = {
    call: async (method: string, args: unknown) => {
      if (method === "installModule") requests.push(args as { requestId: string })
      return answers[method]?.()
    },
    onProgress(listener: Listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
  }
  Object.assign(window, { caldrimoDesktop: { isDesktop: true, ombrix } })
  return {
    listeners,
    requests,
    answers,
    finish: (answer: object) => settle(answer),
    report: (event: object) => {
      for (const listener of listeners) listener({ moduleSlug: SLUG, ...event })
    },
  }
}

const store = () => useModuleInstallStore.getState()
const state = () => store().bySlug[SLUG]

beforeEach(() => {
  useModuleInstallStore.setState({ bySlug: {}, entries: [], catalog: "loading" })
  vi.spyOn(console, "warn").mockImplementation(() => {})
})

it("follows only the progress of the running install, also after its page was left", async () => {
  const host = installer()
  const installing = store().install(SLUG, "stable")
  // The store awaits its progress subscription before it calls the installer, so the request
  // appears a little later; its random id can only be read from there.
  await vi.waitFor(() => expect(host.requests).toHaveLength(1))
  const { requestId } = host.requests[0]!

  // Byte counts may come as strings: 100 of 400 gives 25. The next event says 400 of 400 under
  // another id and must not move it to 100.
  host.report({ requestId, totalBytes: "400", downloadedBytes: "100" })
  host.report({ requestId: "an earlier one", totalBytes: 400, downloadedBytes: 400 })
  expect(state()).toMatchObject({ lifecycle: "DOWNLOADING", progressPct: 25 })
  // With a total of 0 no percentage can be worked out, so the store must hold null and not the
  // earlier 25.
  host.report({ requestId, totalBytes: 0, downloadedBytes: 300 })
  expect(state()?.progressPct).toBeNull()

  // With the install still pending, teardown keeps the listener and a second install returns
  // early: one listener, one request.
  await store().teardown()
  await store().install(SLUG, "stable")
  expect([host.listeners.size, host.requests.length]).toEqual([1, 1])

  host.finish({ ok: true })
  await installing
  expect(state()).toBeUndefined()
  await store().teardown()
  expect(host.listeners.size).toBe(0)
})

it("starts a failed install over, with a request of its own", async () => {
  const host = installer()
  for (const attempt of [1, 2]) {
    const installing = store().install(SLUG, "stable")
    await vi.waitFor(() => expect(host.requests).toHaveLength(attempt))
    host.finish({ ok: false, code: "DISK_FULL" })
    await installing
    expect(state()).toMatchObject({ lifecycle: "ERROR", errorCode: "DISK_FULL" })
  }
  expect(host.requests[0]?.requestId).not.toBe(host.requests[1]?.requestId)
  await store().teardown()
})

it("keeps a module that couldn't be removed", async () => {
  installer()
  await store().uninstall(SLUG)
  expect(state()).toMatchObject({ lifecycle: "ACTIVE", errorCode: "UNINSTALL_FAILED" })
})

it("lets a module be opened whose update failed", async () => {
  const host = installer()
  const installed = entry({ installedChannel: "stable", installedSemver: "1.0.0" })
  useModuleInstallStore.setState({ entries: [installed] })
  const updating = store().install(SLUG, "stable")
  await vi.waitFor(() => expect(host.requests).toHaveLength(1))
  host.finish({ ok: false })
  await updating
  expect(moduleCardView(installed, state())).toMatchObject({ action: "retry", canStillOpen: true })
  expect(moduleCardView(entry({ installed: false }), state()).canStillOpen).toBe(false)
  await store().teardown()
})

it("reads past odd entries of the catalogue, and keeps it when there is no list", async () => {
  const host = installer()
  const good = entry({ installedChannel: "stable" })
  const kept = { slug: "seeds", installed: true }
  // null, 3 and the entry without an installed field are dropped. The next lacks a name and gets
  // its slug; the last loses its null channel.
  const modules = [null, 3, { slug: "notes" }, kept, { ...good, channels: [null, release] }]
  host.answers.catalog = () => ({ ok: true, value: { modules } })
  await store().loadCatalog()
  expect(store().entries).toMatchObject([{ ...kept, displayName: "seeds" }, good])
  // An answer without a modules list counts as unreadable, and the refresh fails too, so the
  // entries read before must remain.
  host.answers.catalog = () => ({ ok: true, value: {} })
  await store().loadCatalog()
  expect(store()).toMatchObject({ catalog: "failed", entries: [kept, good] })
})

it("tells an unreadable catalogue from an installer that isn't set up", async () => {
  const host = installer()
  host.answers.catalog = () => ({ ok: false })
  await store().loadCatalog()
  expect(store().catalog).toBe("failed")
  // With this code the catalogue counts as known, not failed.
  host.answers.refreshCatalog = () => ({ ok: false, code: "CONFIG_UNAVAILABLE" })
  await store().loadCatalog()
  expect(store().catalog).toBe("known")
})

/**
 * The tests above use these inside callbacks, which run after the file has been evaluated. The
 * table below calls entry during evaluation, so it must come after both.
 */
const release = { channel: "stable", moduleSemver: "2.0.0", estimatedSizeBytes: 1 }
const entry = (installed: Partial<ModuleCatalogEntry>) =>
  ({ slug: SLUG, installed: true, channels: [release], ...installed }) as ModuleCatalogEntry

// The one release on offer is stable 2.0.0, so an installed stable 1.0.0 can be updated. Beta
// 1.0.0 has no release on its own channel and is simply opened.
it.each([
  ["install", entry({ installed: false })],
  [null, entry({ installed: false, channels: [] })],
  ["open", entry({ installedChannel: "stable", installedSemver: "2.0.0" })],
  ["update", entry({ installedChannel: "stable", installedSemver: "1.0.0" })],
  ["open", entry({ installedChannel: "beta", installedSemver: "1.0.0" })],
  ["open", entry({ installedChannel: null })],
  ["retry", entry({ installedChannel: "" })],
])("offers to %s", (action, listed) => {
  expect(moduleCardView(listed).action).toBe(action)
})

it("offers the next release also of a module that was installed since the app started", async () => {
  const host = installer()
  // The reading that follows an install never answers, so the entry checked below is what the
  // store itself wrote. The default answer would replace it with an empty list.
  host.answers.catalog = () => new Promise(() => {})
  useModuleInstallStore.setState({ entries: [entry({ installed: false })] })
  const installing = store().install(SLUG, "stable")
  await vi.waitFor(() => expect(host.requests).toHaveLength(1))
  host.finish({ ok: true })
  await installing
  const offered = (listed: ModuleCatalogEntry) => moduleCardView(listed, state()).action
  const [installed] = store().entries
  // The install recorded 2.0.0, taken from the stable release, so that same release opens and
  // 2.1.0 counts as an update.
  expect(offered(installed!)).toBe("open")
  expect(offered({ ...installed!, channels: [{ ...release, moduleSemver: "2.1.0" }] })).toBe(
    "update",
  )
  await store().teardown()
})
