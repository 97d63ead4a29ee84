/*
 * Pins down how raw model status becomes what a card shows: the percentage, each model's own
 * download state, and the one state that wins when several apply. The cases start from a shared
 * status or a set of defaults and override only the fields they are about.
 */
import { expect, it } from "vitest"
import type { LocalModelStatus } from "@/assistant/onDevice/models"
import {
  modelDownloadPercent,
  toModelDownloadView,
  variantUiState,
  viewOfVariant,
} from "./modelView"

/**
 * One model is installed while another downloads, so a mix-up between the two would show. Byte
 * counts are strings here, as the status delivers them.
 */
const changing: LocalModelStatus = {
  state: "downloading",
  manifestVersion: "1",
  installed: { variant: "ligera" },
  active: {
    requestId: "1",
    variant: "equilibrada",
    state: "downloading",
    downloadedBytes: "1023",
    totalBytes: "1024",
  },
  errorCode: null,
}
/**
 * The same phone with no transfer under way.
 */
const settled: LocalModelStatus = { ...changing, state: "installed", active: null }

it("reaches a hundred percent only with the last byte", () => {
  const percentOf = (downloadedBytes: string, totalBytes = "1024") =>
    modelDownloadPercent(
      toModelDownloadView({
        ...changing,
        active: { ...changing.active!, downloadedBytes, totalBytes },
      }),
    )
  // 1023 of 1024 bytes is 99.9 percent; rounding to nearest would already claim 100.
  expect(["0", "512", "1023", "1024"].map((bytes) => percentOf(bytes))).toEqual([0, 50, 99, 100])
  // A total of zero must not end in 0 / 0, which would give NaN as the bar's width.
  expect(percentOf("0", "0")).toBe(0)
  expect(modelDownloadPercent(toModelDownloadView(settled))).toBe(0)
})

it("shows each model what concerns it alone", () => {
  const statesOf = (models: Partial<Parameters<typeof viewOfVariant>[0]>) =>
    (["ligera", "equilibrada"] as const).map(
      (variant) =>
        viewOfVariant({ status: changing, failure: null, selected: "ligera", ...models }, variant)
          .state,
    )
  // The status as a whole says "downloading", yet the installed model keeps its own state.
  expect(statesOf({})).toEqual(["instalado", "descargando"])
  expect(statesOf({ status: settled })).toEqual(["instalado", "no_descargado"])
  const failure = { variant: "equilibrada", code: "VERIFY_FAILED" } as const
  // The failure names its variant, so the error lands there and the installed model is unaffected.
  expect(statesOf({ status: { ...settled, state: "error" }, failure })).toEqual([
    "instalado",
    "error",
  ])
  const empty = { ...settled, state: "error", installed: null } as const
  // Without a failure to name a variant and with nothing installed, the error goes to the selected
  // model, here "ligera".
  expect(statesOf({ status: empty })).toEqual(["error", "no_descargado"])
})

it("names the most important state of a model", () => {
  // The defaults describe an installed model that is not loaded, with no other work. Most cases
  // below set two competing conditions, and the expected result shows which one wins.
  const stateOf = (situation: Partial<Parameters<typeof variantUiState>[0]>) =>
    variantUiState({
      tenantAllowed: true,
      userEnabled: true,
      compatibility: "NO_VERIFICADO",
      downloadState: "instalado",
      engineState: "unloaded",
      activeWorkType: null,
      ...situation,
    })
  // The organization's refusal outranks the user's own switch, which in turn outranks an unfit
  // phone in the next case.
  expect(stateOf({ tenantAllowed: false, userEnabled: false })).toBe("unavailable_by_tenant")
  expect(stateOf({ userEnabled: false, compatibility: "INCOMPATIBLE" })).toBe("disabled")
  expect(stateOf({ compatibility: "INCOMPATIBLE", downloadState: "error" })).toBe("incompatible")
  // A failed load stays visible even while other work is running; that work would otherwise make
  // the model "busy".
  expect(stateOf({ engineState: "error", activeWorkType: "chat" })).toBe("error")
  expect(stateOf({ downloadState: "descargando", activeWorkType: "chat" })).toBe("busy")
  // Verification outranks a loaded engine, so the model isn't called ready while its files are
  // being checked.
  expect(stateOf({ downloadState: "verificando", engineState: "ready" })).toBe("verifying")
  expect(stateOf({ engineState: "ready" })).toBe("ready")
  expect(stateOf({})).toBe("installed")
})
