import { act, render } from "@testing-library/react"
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { answerRequests, type FakeAnswer, fakeToken } from "@/core/http/testing"
import { useAuthStore } from "@/core/session"
import { MarketingInterstitial } from "./MarketingInterstitial"
import { DEFAULT_OPERATOR_CONFIG } from "./model/defaults"
import { mergeOperatorConfig } from "./model/merge"
import { isInterstitialDue, isModalDue } from "./model/timing"
import { OperatorConfigLoader } from "./OperatorConfigLoader"
import { useOperatorConfigStore } from "./store"

const builtIn = DEFAULT_OPERATOR_CONFIG

describe("a tenant's configuration", () => {
  it("is laid over the built-in one", () => {
    const merged = mergeOperatorConfig({ marketing: { triggerEveryNTabs: 3, campaigns: [] } })
    expect(merged?.marketing).toEqual({
      ...builtIn.marketing,
      triggerEveryNTabs: 3,
      campaigns: [],
    })
  })

  it("keeps built-in values where it holds another kind", () => {
    const merged = mergeOperatorConfig({
      layout: null,
      branding: { logos: "x" },
      marketing: { campaigns: null, displayDurationSeconds: "5" },
      features: { registry: { local_ai: { visible: "yes" } }, coreFeatures: ["rooms", "extra"] },
    })
    expect(merged).toMatchObject({
      layout: builtIn.layout,
      branding: builtIn.branding,
      marketing: builtIn.marketing,
      features: {
        registry: builtIn.features.registry,
        coreFeatures: [...builtIn.features.coreFeatures, "extra"],
      },
    })
    expect(mergeOperatorConfig({ marketing: { campaigns: [null] } })?.marketing.campaigns).toEqual(
      [],
    )
  })
})

describe("the loader", () => {
  beforeEach(() => {
    vi.useFakeTimers()
    vi.spyOn(console, "warn").mockImplementation(() => {})
    useAuthStore.getState().setAuth({ id: "ana", tenant_id: "tent-1" }, fakeToken("ana"))
  })
  afterEach(() => vi.useRealTimers())

  const triggers = () => useOperatorConfigStore.getState().marketing.triggerEveryNTabs

  it("tries once more, and returns to the built-in copy when the user leaves", async () => {
    const answers: FakeAnswer[] = [
      { status: 500 },
      { data: { marketing: { triggerEveryNTabs: 4 } } },
    ]
    const sent = answerRequests(() => answers.shift() ?? { status: 500 })
    render(<OperatorConfigLoader />)
    await act(() => vi.advanceTimersByTimeAsync(1499))
    expect(sent).toHaveLength(1)
    await act(() => vi.advanceTimersByTimeAsync(1))
    expect(triggers()).toBe(4)

    act(() => useAuthStore.getState().logout())
    expect(triggers()).toBe(0)
  })
})

it("dismisses the interstitial once when its time is over", () => {
  vi.useFakeTimers()
  const onDismiss = vi.fn()
  const content = { title: "New", body: "Text", ctaText: "View" }
  render(<MarketingInterstitial content={content} durationSeconds={5} onDismiss={onDismiss} />)

  act(() => vi.advanceTimersByTime(4950))
  expect(onDismiss).not.toHaveBeenCalled()
  act(() => vi.advanceTimersByTime(5000))
  expect(onDismiss).toHaveBeenCalledTimes(1)
  vi.useRealTimers()
})

it("shows marketing on every N-th switch and not before its interval is over", () => {
  const due = [
    [6, 3],
    [7, 3],
    [3, 0],
    [0, 3],
  ].map(([count = 0, every = 0]) => isInterstitialDue(count, every))
  expect(due).toEqual([true, false, false, false])

  const hour = 3_600_000
  const slot = { enabled: true, frequency_hours: 24 }
  expect(isModalDue(slot, 100 * hour, 123 * hour)).toBe(false)
  expect(isModalDue(slot, 100 * hour, 124 * hour)).toBe(true)
  expect(isModalDue(slot, Number.NaN, 0)).toBe(true)
  expect(isModalDue({ enabled: true }, 0, hour)).toBe(false)
})
