/*
 * Mounts modules through the real loader, with a fake desktop bridge and fake script loading.
 * `bundle` is what the next script will define, and `loads` counts the script elements added to
 * the page, which shows whether a script was reused. Each test sets `bundle` before it mounts.
 */
import { act } from "@testing-library/react"
import { createElement } from "react"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { useAuthStore } from "@/core/session"
import { isModuleSlug, isSafeEntryPoint } from "./model/addresses"
import type { ModuleHost } from "./moduleHost"
import { CROP_MODULE, mountModule } from "./mountModule"
import { forgetModule } from "./scriptLoader"

/** What the script of each module defines when it runs; null: it never answers. */
let bundle: object | null = {}
let loads = 0

beforeEach(() => {
  loads = 0
  // Every bridge call gets the same answer, which is enough because mounting asks the installer
  // for the entry point alone.
  const ombrix = {
    call: async () => ({ ok: true, value: { entryPoint: "main.js" } }),
    onProgress: () => () => {},
  }
  Object.assign(window, { caldrimoDesktop: { isDesktop: true, ombrix } })
  // The loader adds its script with `document.head.append`, so this stands in for the browser's
  // fetching and running it.
  vi.spyOn(document.head, "append").mockImplementation((script) => {
    const element = script as HTMLScriptElement
    // With an address, the test's page would try to load it.
    element.removeAttribute("src")
    // The element must really be in the page, because the loader looks there for scripts it has
    // already loaded.
    document.body.append(element)
    loads += 1
    // Without a bundle neither onload nor onerror fires, which leaves the loader to its timeout.
    if (!bundle) return
    // `/ombrix-modules/notes/main.js` splits into "", "ombrix-modules", "notes" and "main.js", so
    // index 2 is the slug.
    const slug = element.dataset.ombrixSrc?.split("/")[2]
    Object.assign(window, { [`OmbrixModule_${slug}`]: bundle })
    // The global is set first, since the loader's caller reads it once onload has fired.
    queueMicrotask(() => element.onload?.(new Event("load")))
  })
})

afterEach(() => {
  // Loaded scripts outlive an unmount, so without this a later test would find them and load
  // nothing.
  for (const slug of ["notes", CROP_MODULE]) forgetModule(slug)
  vi.useRealTimers()
})

const mount = (slug: string, signal = new AbortController().signal, runtime?: object) =>
  act(() => mountModule(slug, "stable", document.createElement("div"), { signal, runtime }))

it("loads a module's script again only when its files have changed", async () => {
  bundle = { default: () => null }
  // Two mounts in a row share one script; the count of 1 below proves it.
  for (const _ of [1, 2]) await (await mount("notes")).unmount()
  expect(loads).toBe(1)
  forgetModule("notes")
  await (await mount("notes")).unmount()
  expect(loads).toBe(2)
})

it("gives a script another chance that brought no component, or never came", async () => {
  // A number can't be rendered, so the script is dropped and the next mount loads it again.
  bundle = { default: 3 }
  await expect(mount("notes")).rejects.toThrow("no expone un componente default")
  bundle = null
  vi.useFakeTimers()
  const waiting = mountModule("notes", "stable", document.body, {
    signal: new AbortController().signal,
  })
  // The rejection gets its handler before the clock moves, or it would count as unhandled.
  const failure = expect(waiting).rejects.toThrow("timeout")
  // This is the loader's whole time limit.
  await vi.advanceTimersByTimeAsync(15_000)
  await failure
  vi.useRealTimers()
  bundle = { default: () => null }
  await (await mount("notes")).unmount()
  // One load for the bad component, one for the silent script and one that works.
  expect(loads).toBe(3)
})

it("disposes of a crop module that was closed while it prepared", async () => {
  const cancel = new AbortController()
  const dispose = vi.fn()
  // Aborting inside `initialize` puts the cancellation between preparing and rendering, where only
  // mountModule itself can dispose of the bundle.
  bundle = { default: () => null, initialize: async () => cancel.abort(), dispose }
  // The empty runtime object is needed: the crop module refuses to start without one.
  await expect(mount(CROP_MODULE, cancel.signal, {})).rejects.toThrow("cancelada")
  expect(dispose).toHaveBeenCalledTimes(1)
})

it("tells a module nothing about the next user", async () => {
  let host: ModuleHost | undefined
  bundle = {
    default(props: { host: ModuleHost }) {
      host = props.host
      return createElement("p")
    },
  }
  useAuthStore.getState().setAuth({ id: "ana", tenant_id: "t" }, "token")
  const mounted = await mount("notes")
  const identity = host?.identity as { getCurrentUser(): unknown; isAuthenticated(): boolean }
  expect(identity.getCurrentUser()).toMatchObject({ id: "ana" })
  // The module is still mounted for ana when ben signs in.
  useAuthStore.getState().setAuth({ id: "ben", tenant_id: "t" }, "token")
  expect([identity.getCurrentUser(), identity.isAuthenticated()]).toEqual([null, false])
  await mounted.unmount()
})

it("builds addresses only from plain names", () => {
  // One character over the slug's limit of 128; the path of 257 below is likewise one over its own
  // limit.
  const long = "a".repeat(129)
  expect(["light-hours2", "Notes", "my_notes", long, ""].filter(isModuleSlug)).toEqual([
    "light-hours2",
  ])
  const paths = ["js/main.v2.js", "/main.js", "../main.js", "https://x/a.js", "", "a".repeat(257)]
  expect(paths.filter(isSafeEntryPoint)).toEqual(["js/main.v2.js"])
})
